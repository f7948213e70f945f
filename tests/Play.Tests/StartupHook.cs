using QXGame;

/// <summary>Runs inside a program that is started with these tests as its hook, and lets it crash as soon as a level can be played.</summary>
static class StartupHook
{
    /// <summary>Stands in all that nobody may read in a report.</summary>
    public const string Secret = "hush";

    /// <summary>.NET calls this before the program's own start.</summary>
    public static void Initialize() => new Thread(Crash).Start();

    static void Crash()
    {
        while (LevelContext.Instance is not { CanPlay: true })
            Thread.Sleep(20);
        throw new InvalidOperationException($$"""
            {{Environment.GetEnvironmentVariable("HOME")}}/saves is lost
            Account { Token = {{Secret}}1, Uid = 7 } {"authCode":"{{Secret}} 2","level":3} {\"max_sdk_key\":\"{{Secret}}3\"} Authorization: Bearer {{Secret}}4
            https://anna:{{Secret}}5@levels.example.com/a.json?key={{Secret}}6 AIzaSyD-9tSrke72{{Secret}}7MX9bN
            """);
    }
}
