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

    /// <param name="home">The player's own folder. Its path holds his name, and becomes "~".</param>
    public static string Hide(string text, string home)
    {
        var folders = home.TrimEnd('/', '\\').Split('/', '\\').Select(Regex.Escape);
        if (home.Length > 1)
            text = Replace(text, $@"(?<!\w){string.Join(@"[\\/]+", folders)}(?!\w)", "~");
        return _rules.Aggregate(text, static (text, rule) => Replace(text, rule.Pattern, rule.Replacement));
    }

    static string Replace(string text, string pattern, string replacement) =>
        Regex.Replace(text, pattern, replacement, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
}
