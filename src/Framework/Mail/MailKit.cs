using System.Globalization;
using System.Net;
using System.Net.Mail;
using Engine;

namespace TQ;

/// <summary>Helps players to write to those who made the game.</summary>
public sealed class MailKit
{
    const int SecondsToSend = 10;

    public string GetPlatformName() =>
        OperatingSystem.IsAndroid() ? "Android"
        : OperatingSystem.IsIOS() ? "iOS"
        : OperatingSystem.IsWindows() ? "Windows"
        : OperatingSystem.IsMacOS() ? "MacOSX"
        : OperatingSystem.IsBrowser() ? "WebGL"
        : "Unsupported";

    /// <summary>What the support wants to know of the player's device, a line each.</summary>
    public string DescribeDevice(string uid, string deviceId) =>
        $"USER_ID:{uid}\nVERSION:{Device.AppVersion}\nDEVICEID:{deviceId}\nCOUNTRY:{RegionInfo.CurrentRegion.TwoLetterISORegionName}\n"
        + $"LANGUAGE:{App.Language.CurrentLanguage}\nPlatform:{GetPlatformName()}\n";

    /// <summary>Opens the player's mail program with a letter that begins with facts of the device.</summary>
    public void SendMailByMailApp(string[] toEmails, string subject, string body, string uid, string deviceId)
    {
        string text = $"--------------------\n{DescribeDevice(uid, deviceId)}\n{body}";
        Host.OpenUrl($"mailto:{string.Join(',', toEmails)}?subject={Uri.EscapeDataString(subject)}&body={Uri.EscapeDataString(text)}");
    }

    /// <summary>Hands a letter to a mail provider without the player's mail program. Whatever goes wrong then comes to the callback.</summary>
    /// <param name="host">Takes letters over TLS from those who log in.</param>
    /// <param name="playerTag">Comes back to the callback within its state.</param>
    /// <exception cref="FormatException">An address is none.</exception>
    public void SendMailTo(
        string host, string playerTag, string fromEmail, string fromEmailPwd, string[] toEmails, string subject, string body,
        SendCompletedEventHandler callback, int port = 587)
    {
        var mail = new MailMessage
        {
            From = new MailAddress(fromEmail),
            Subject = subject,
            Body = body,
            DeliveryNotificationOptions = DeliveryNotificationOptions.OnFailure,
        };
        foreach (string address in toEmails)
            mail.To.Add(address);
        var client = new SmtpClient(host, port) { EnableSsl = true, Credentials = new NetworkCredential(fromEmail, fromEmailPwd) };
        var limit = new CancellationTokenSource(TimeSpan.FromSeconds(SecondsToSend));
        limit.Token.Register(client.SendAsyncCancel);
        client.SendCompleted += callback;
        client.SendCompleted += (_, _) =>
        {
            limit.Dispose();
            client.Dispose();
            mail.Dispose();
        };
        client.SendAsync(mail, $"Letter of player {playerTag}");
    }
}
