using System.Text.RegularExpressions;

namespace Pelko;

/// <summary>Takes out of a text what nobody else may read: keys, tokens, passwords, and what addresses carry beside the place.</summary>
static class Secrets
{
    static readonly (string Pattern, string Replacement)[] _rules =
    [
        // A name and password before the host; a query or an anchor.
        ("""(?<=://)[^\s/?#"'<>]*@""", ""),
        ("""(?<=://[^\s?#"'<>]*)[?#][^\s"'<>]*""", "?***"),

        // What follows a telling name in JSON, in a record's text or in a request's head.
        ("""((?:token|secret|password|auth_?code|credential|key|authorization|cookie)[\\"']*\s*[:=]\s*|\bbearer\s)(?:(?:bearer|basic)\s+)?(?:\\?"[^"]*"|'[^']*'|[^\s,;&)}\]]+)""", "$1***"),

        // Long words with digits among the letters; types and methods have no such names.
        (@"(?<![\w-])(?=[\w-]*[0-9])(?=[\w-]*[a-z])[\w-]{24,}", "***"),
    ];

    static readonly string _home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile).TrimEnd('/', '\\');

    static readonly string _anyHome = $@"(?<!\w){string.Join(@"[\\/]+", _home.Split('/', '\\').Select(Regex.Escape))}(?!\w)";

    public static string Hide(string text) => _rules.Aggregate(HideHome(text), static (text, rule) => Replace(text, rule.Pattern, rule.Replacement));

    /// <summary>The path of the player's own folder holds the name of their account, and becomes "~".</summary>
    public static string HideHome(string text) => _home == "" ? text : Replace(text, _anyHome, "~");

    static string Replace(string text, string pattern, string replacement) =>
        Regex.Replace(text, pattern, replacement, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
}
