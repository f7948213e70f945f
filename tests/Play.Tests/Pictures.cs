using System.Diagnostics;
using System.Reflection;
using TQ;

namespace Play.Tests;

/// <summary>A picture of one screen: each method here plays up to it, and what is shown then becomes "pictures/name.png".</summary>
static class Pictures
{
    static void Start(Player player) => player.See("title");

    static void Message(Player player)
    {
        Start(player);
        MessagePage.Show();
        player.Step();
    }

    /// <summary>Lists all pictures and makes them, or those named.</summary>
    public static int Make(string[] names)
    {
        var all = typeof(Pictures).GetMethods(BindingFlags.Static | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(method => method.GetParameters() is [{ ParameterType: var type }] && type == typeof(Player))
            .ToDictionary(method => method.Name, method => method.CreateDelegate<Action<Player>>(), StringComparer.OrdinalIgnoreCase);
        if (names.FirstOrDefault(name => !all.ContainsKey(name)) is { } unknown)
        {
            Console.Error.WriteLine($"There is no picture '{unknown}', only {string.Join(", ", all.Keys)}");
            return 1;
        }
        int failed = 0;
        foreach (var (name, play) in all)
        {
            if (names.Length > 0 && !names.Contains(name, StringComparer.OrdinalIgnoreCase))
                continue;
            var watch = Stopwatch.StartNew();
            var file = Path.Combine("pictures", $"{name}.png");
            try
            {
                using var player = new Player();
                play(player);
                player.SavePicture(file);
                Console.WriteLine($"{file}  {watch.ElapsedMilliseconds} ms");
            }
            catch (Exception failure)
            {
                failed++;
                Console.Error.WriteLine($"{name}: {failure}");
            }
        }
        return failed == 0 ? 0 : 1;
    }
}
