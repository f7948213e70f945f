namespace TQ;

/// <summary>Takes the lines of <see cref="LogKit"/>, on whatever thread they are written.</summary>
public interface ILogger
{
    void Log(string message);

    void Warning(string message);

    void Error(string message);

    void Exception(Exception exception);
}
