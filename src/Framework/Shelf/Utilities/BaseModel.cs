namespace TQ;

/// <summary>Something that a game keeps in memory, with a begin and an end.</summary>
public abstract class BaseModel
{
    public abstract void Initialize();

    public abstract void Dispose();
}
