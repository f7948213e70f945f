namespace Pelko;

public static class ListUtil
{
    /// <summary>The same seed picks the same place in a list of the same length. An empty list gives the default.</summary>
    public static T? RandomOne<T>(IReadOnlyList<T>? list, int seed)
    {
        if (list is { Count: > 0 })
            return list[new Random(seed).Next(list.Count)];
        Log.E("list is null or empty");
        return default;
    }
}

public static class ListRandomExtension
{
    /// <exception cref="ArgumentOutOfRangeException">The list is empty.</exception>
    public static T GetRandomItem<T>(this IReadOnlyList<T> list) => list[Random.Shared.Next(list.Count)];
}
