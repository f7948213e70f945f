using System.Globalization;
using System.Net;
using System.Net.Mail;
using System.Text;
using Engine;

namespace TQ;

/// <summary>Helps players to write to those who made the game.</summary>
public sealed class MailKit
{
    const int SecondsToSend = 10;

    /// <summary>Windows opens no address that is much longer.</summary>
    const int LongestOnWindows = 2000;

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
        Open(toEmails, subject, $"--------------------\n{DescribeDevice(uid, deviceId)}\n{body}").Forget();
    }

    /// <summary>Opens the player's mail program with a letter. Where it is too long for the system, its end is left out.</summary>
    /// <returns>Whether the system took it.</returns>
    public Task<bool> Open(IEnumerable<string> recipients, string subject, string text) =>
        Host.OpenUrl(GetAddress(recipients, subject, text, OperatingSystem.IsWindows() ? LongestOnWindows : int.MaxValue));

    /// <summary>The "mailto:" address that holds as much of a letter's text as fits into so many characters.</summary>
    public static string GetAddress(IEnumerable<string> recipients, string subject, string text, int longest)
    {
        var address = new StringBuilder($"mailto:{string.Join(',', recipients)}?subject={Uri.EscapeDataString(subject)}&body=");
        foreach (var letter in text.EnumerateRunes())
        {
            string escaped = Uri.EscapeDataString(letter.ToString());
            if (address.Length + escaped.Length > longest)
                break;
            address.Append(escaped);
        }
        return address.ToString();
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
