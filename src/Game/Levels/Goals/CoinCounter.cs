namespace Dornapel.Game.Levels;

/// <summary>The coins that a play pays: those for winning, and those that fly in on top.</summary>
public sealed class CoinCounter(int start, int perCoin)
{
    public int Amount => start + ExtraCoinAmount;

    /// <summary>What flew in.</summary>
    public int ExtraCoinAmount { get; private set; }

    /// <summary>Coins on their way.</summary>
    public int ActiveCoinTweenAmount { get; private set; }

    /// <summary>So many more coins are the player's.</summary>
    public event Action<int>? Increased;

    private bool isClosed;

    /// <summary>Counts the coins that are still on their way at once, and so many more. None comes after that.</summary>
    public void Close(int more)
    {
        if (isClosed) return;
        isClosed = true;
        Add((ActiveCoinTweenAmount + more) * perCoin);
        ActiveCoinTweenAmount = 0;
    }

    /// <summary>A coin sets off. False when the counter takes no more.</summary>
    internal bool Expect()
    {
        if (!isClosed) ActiveCoinTweenAmount++;
        return !isClosed;
    }

    internal void AddToCoinItem()
    {
        if (isClosed) return;
        ActiveCoinTweenAmount--;
        Add(perCoin);
    }

    private void Add(int coins)
    {
        if (coins == 0) return;
        ExtraCoinAmount += coins;
        Increased?.Invoke(coins);
    }
}
