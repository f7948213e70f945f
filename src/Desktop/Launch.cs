using Engine;
using Pelko;

namespace Desktop;

/// <summary>From the command line to the end of the game.</summary>
static class Launch
{
    const string Help = $"{LaunchOptions.Usage}\n{LaunchArguments.Usage}";

    /// <returns>The program's exit code.</returns>
    public static int Run(string[] arguments)
    {
        if (OperatingSystem.IsWindows())
            WindowsSystem.ShareConsole();
        if (arguments.Contains("--help"))
        {
            ShowHelp();
            return 0;
        }
        try
        {
            var options = LaunchOptions.Parse(arguments);
            if (options.Log)
                EngineLog.Printed = LogLevel.Debug;
            using var user = UserFolder.Open(options.UserFolder ?? WindowHost.UserFolder(FailureBox.Title));
            if (user is null)
                return 1;
            do
                SdkStorage.Begin(user.Path, user.IsKept);
            while (WindowHost.Run(FailureBox.Title, GameStart.Settings(options, user.Path), stage => Start(stage, user), "program_icon"));
            return 0;
        }
        catch (FormatException mistake)
        {
            return Fail($"{mistake.Message}\n\n{LaunchOptions.Usage}", 2);
        }
        catch (HostException lack)
        {
            return Fail(lack.Message, 1);
        }
        catch (Exception lack) when (FailureBox.IsLack(lack))
        {
            return Fail(FailureBox.Explain(lack), 1);
        }
    }

    static void Start(Stage stage, UserFolder user)
    {
        GameStart.Run(stage);
        user.MarkAsLeft(false);
        Host.Quitting += () => user.MarkAsLeft(true);
        FailureBox.Watch();
    }

    static int Fail(string message, int code)
    {
        EngineLog.Error(message);
        FailureBox.Show(message);
        return code;
    }

    /// <summary>A program with a window of its own has a console on Windows only when it was started from one.</summary>
    static void ShowHelp()
    {
        if (OperatingSystem.IsWindows() && Console.OpenStandardOutput() == Stream.Null)
            WindowsSystem.ShowBox(Help, false);
        else
            Console.WriteLine(Help);
    }
}
