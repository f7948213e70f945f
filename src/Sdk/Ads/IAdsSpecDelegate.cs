namespace Pelko;

/// <summary>The game's say in where its advertisements come from.</summary>
public interface IAdsSpecDelegate
{
    Task<PelkoAdsSdk> BuildAdsSdk();
}
