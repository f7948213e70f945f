namespace Engine;

/// <summary>The machine lacks something that the program can't do without. The message is one sentence for the player.</summary>
public sealed class HostException(string message) : Exception(message);
