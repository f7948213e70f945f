namespace QXGame;

/// <summary>Marks a property of a <see cref="Progress"/> that outlives the game.</summary>
/// <param name="key">What it is stored under, one of <see cref="DataPropertyKeys"/>.</param>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SavedAttribute(string key) : Attribute
{
    public string Key => key;
}
