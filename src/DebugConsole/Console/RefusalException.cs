namespace QXGame;

/// <summary>The tester asks for what can't be done. It stands in the row like a failure, but is no error.</summary>
public sealed class RefusalException(string message) : Exception(message);
