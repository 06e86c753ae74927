namespace Dornapel.Game.Levels;

/// <summary>The coins that a play pays: those for winning, and those that fly in on top.</summary>
public sealed class CoinCounter(int start, int perCoin)
{
    public int Amount => start + Extra;

    /// <summary>What flew in.</summary>
    public int Extra { get; private set; }

    /// <summary>Coins on their way.</summary>
    public int InTheAir { get; internal set; }

    /// <summary>So many more coins are the player's.</summary>
    public event Action<int>? Increased;

    public void Add(int coins)
    {
        if (coins <= 0) return;
        Extra += coins;
        Increased?.Invoke(coins);
    }

    internal void Land()
    {
        InTheAir--;
        Add(perCoin);
    }
}
