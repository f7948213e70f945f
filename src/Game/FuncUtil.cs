using System.Text;
using Engine;
using TQ;

namespace QXGame;

/// <summary>Small things that several parts of the game need.</summary>
public static class FuncUtil
{
    const float LinkNoticeSeconds = 2;

    /// <summary>Loads a settings asset; it stays loaded until its address is released as a tag.</summary>
    /// <param name="packageName">Null for the default package.</param>
    /// <returns>Null, with the reason in the log, when the asset is missing or faulty.</returns>
    public static Task<T?> LoadSettingsAsset<T>(string path, string? packageName = null) where T : class =>
        App.Res.LoadAssetAsync<T>(path, path, packageName);

    /// <summary>Any element, each as likely as the others.</summary>
    /// <exception cref="InvalidOperationException">There is none.</exception>
    public static T RandomOne<T>(IReadOnlyList<T>? list) => list is { Count: > 0 }
        ? list[Random.Shared.Next(list.Count)]
        : throw new InvalidOperationException("RandomOne called on empty list");

    /// <summary>Has an element in the list, or not.</summary>
    /// <returns>False when it was so already.</returns>
    public static bool Put<T>(List<T> list, T element, bool isIn)
    {
        if (isIn == list.Contains(element))
            return false;
        if (isIn)
            list.Add(element);
        else
            list.Remove(element);
        return true;
    }

    /// <summary>Percent-encoded, blanks included.</summary>
    public static string EscapeURL(string text) => Uri.EscapeDataString(text);

    /// <summary>Opens a page. Where nothing can, the player is told.</summary>
    /// <returns>Whether it is open.</returns>
    public static Task<bool> OpenLink(string address) => TellFailure(Host.OpenUrl(address));

    /// <summary>Opens the player's mail program with a message to the support, ready to be sent.</summary>
    /// <inheritdoc cref="OpenLink"/>
    public static Task<bool> SendMailByMailApp(
        IEnumerable<string> recipients, string subject, string body, string additionalBody, string userId, string deviceId)
    {
        var text = new StringBuilder(body)
            .Append("\n\n-----Please type your reply above this line-----\n")
            .Append("It would help us a lot if you could include the following information in your email:\n")
            .Append("* Your Reason For Contacting Us\n")
            .Append("* A Screenshot or Video of the issue (If relevant or necessary)\n\n")
            .Append(App.Mail.DescribeDevice(userId, deviceId))
            .Append(additionalBody).Append('\n');
        return TellFailure(App.Mail.Open(recipients, subject, text.ToString()));
    }

    static async Task<bool> TellFailure(Task<bool> opening)
    {
        if (await opening)
            return true;
        NotificationPopup.Tell(QxTranslationKey.LinkNotOpened, LinkNoticeSeconds);
        return false;
    }
}
