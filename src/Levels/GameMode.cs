namespace Levels;

public enum GameMode
{
    Main,
    Daily,
    Activity,
    Test,
}
