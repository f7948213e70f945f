using Engine;

namespace TQ;

/// <summary>Asks an Android phone's system what the player allows.</summary>
public interface IPhonePermissions
{
    /// <summary>The system's version as a number.</summary>
    int GetAndroidSystemVersion();

    bool Has(string permission);

    /// <summary>Shows the player the system's question. Nobody waits for the answer.</summary>
    void Request(string permission);
}

public static class PermisionKit
{
    const string PostNotifications = "android.permission.POST_NOTIFICATIONS";

    /// <summary>Later systems want to be asked.</summary>
    const int LastFreeVersion = 32;

    static readonly Static<IPhonePermissions> _phone = new();

    /// <summary>None where there is no phone.</summary>
    public static IPhonePermissions? Phone
    {
        get => _phone.Value;
        set => _phone.Value = value;
    }

    /// <summary>Asks the player once for leave to send notifications, where that is needed and not given. A phone that can't answer is left in peace.</summary>
    public static void RequestPushNotifications()
    {
        if (Phone is not { } phone)
            return;
        try
        {
            int version = phone.GetAndroidSystemVersion();
            LogKit.I($"sdkInt = {version}");
            if (version <= LastFreeVersion)
                return;
            bool isGranted = phone.Has(PostNotifications);
            LogKit.I($"hasPermission = {isGranted}");
            if (!isGranted)
                phone.Request(PostNotifications);
        }
        catch
        {
        }
    }
}
