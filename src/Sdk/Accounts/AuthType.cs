namespace Pelko;

/// <summary>The ways to sign in.</summary>
public enum AuthType
{
    Apple = 0,
    Google = 1,
    Facebook = 2,
    Game = 3,
    Anonymous = 4,
}
