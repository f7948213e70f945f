using Engine;
using Play.Tests;
using Xunit.MicrosoftTestingPlatform;
using Xunit.Runner.InProc.SystemConsole;

// "pictures" makes the pictures of all screens or of those named, "show" opens the moment of one in a window,
// "window" plays a built program; anything else is for the test runner.
if (args is ["pictures" or "show", ..])
    EngineLog.Printed = LogLevel.Debug;
if (args is ["pictures", .. var names])
    return Pictures.Make(names);
if (args is ["show", var name, .. var screen])
    return Pictures.Show(name, screen);
if (args is ["window", _, ..])
    return WindowPlay.Run(args[1..]);
return args.Contains("--server") || args.Contains("--internal-msbuild-node")
    ? await TestPlatformTestFramework.RunAsync(args, SelfRegisteredExtensions.AddSelfRegisteredExtensions)
    : await ConsoleRunner.Run(args);
