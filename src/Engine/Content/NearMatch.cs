namespace Engine;

/// <summary>Guesses what somebody meant who wrote a name wrongly.</summary>
static class NearMatch
{
    /// <returns>" (did you mean 'x'?)", or nothing when no name is close.</returns>
    public static string Hint(string wrong, IEnumerable<string> names)
    {
        var (best, least) = ("", wrong.Length / 4 + 2);
        foreach (var name in names)
        {
            int distance = Distance(wrong, name);
            if (distance < least)
                (best, least) = (name, distance);
        }
        return best.Length > 0 ? $" (did you mean '{best}'?)" : "";
    }

    /// <summary>How many letters must be put in, left out or changed; case does not count.</summary>
    static int Distance(string a, string b)
    {
        if (Math.Abs(a.Length - b.Length) > Math.Max(a.Length, b.Length) / 2)
            return int.MaxValue;
        var row = new int[b.Length + 1];
        for (int j = 0; j <= b.Length; j++)
            row[j] = j;
        for (int i = 1; i <= a.Length; i++)
        {
            int diagonal = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                int change = diagonal + (char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0 : 1);
                diagonal = row[j];
                row[j] = Math.Min(change, Math.Min(row[j], row[j - 1]) + 1);
            }
        }
        return row[^1];
    }
}
