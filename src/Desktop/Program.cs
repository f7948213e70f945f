using Desktop;
using Engine;
using Pelko;

if (args.Contains("--help"))
{
    Console.WriteLine($"{LaunchOptions.Usage}\n{LaunchArguments.Usage}");
    return 0;
}
try
{
    var options = LaunchOptions.Parse(args);
    if (options.Log)
        EngineLog.Printed = LogLevel.Debug;
    using var user = UserFolder.Open(options.UserFolder ?? WindowHost.UserFolder("Arrows"));
    do
        SdkStorage.Begin(user.Path, user.IsKept);
    while (WindowHost.Run("Arrows", GameStart.Settings(options, user.Path), GameStart.Run));
    return 0;
}
catch (FormatException mistake)
{
    EngineLog.Error($"{mistake.Message}\n\n{LaunchOptions.Usage}");
    return 2;
}
catch (HostException lack)
{
    EngineLog.Error(lack.Message);
    WindowHost.ShowFailure("Arrows", lack.Message);
    return 1;
}
