namespace QXGame;

/// <summary>What a won level ends with.</summary>
public enum Result
{
    WellDone,
    Cat,
    Coins,

    /// <summary>The coins, or more for an advertisement.</summary>
    CoinsOrMore,

    /// <summary>The coins, with a picture of the level.</summary>
    Picture,
}

public static class ResultChoice
{
    /// <param name="explicitCoins">What the level says that it pays; negative when the rules of the main line hold.</param>
    /// <param name="offeredCoins">What watching an advertisement would pay instead.</param>
    /// <param name="levelNumber">Counts from 1.</param>
    /// <param name="firstPaidLevel">Below it the main line shows no coins.</param>
    public static Result Choose(bool hasCat, long explicitCoins, long offeredCoins, int levelNumber, int firstPaidLevel, bool hasPicture) =>
        explicitCoins switch
        {
            _ when hasCat => Result.Cat,
            0 => Result.WellDone,
            > 0 => explicitCoins < offeredCoins ? Result.CoinsOrMore : Result.Coins,
            _ when levelNumber < firstPaidLevel => Result.WellDone,
            _ => hasPicture ? Result.Picture : Result.Coins,
        };
}
