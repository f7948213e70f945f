using Engine;

namespace Pelko;

/// <summary>The device itself, by which everybody is known who has not signed in.</summary>
public sealed class AnonymousCredential(DeviceRecord device) : Credential
{
    public override AuthType AuthType => AuthType.Anonymous;

    public override IAuthBody AuthBody => new Body(device.DeviceId);

    public override bool IsValid => device.DeviceId != "";

    public override string ToJson() => AuthBody.ToJson();

    public override Task<Credential> RefreshAsync() => Task.FromResult<Credential>(this);

    public override string ToString() => nameof(AnonymousCredential);

    sealed record Body(string DeviceId) : IAuthBody
    {
        public string ToJson() => Json.Write(this);
    }
}
