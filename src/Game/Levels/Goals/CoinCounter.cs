namespace Dornapel.Game.Levels;

/// <summary>The coins that a play pays: those for winning, and those that fly in on top.</summary>
public sealed class CoinCounter(int start, int perCoin)
{
    public int Amount => start + ExtraCoinAmount;

    /// <summary>The coins that have flown in.</summary>
    public int ExtraCoinAmount { get; private set; }

    /// <summary>The number of coins that are still flying.</summary>
    public int ActiveCoinTweenAmount { get; private set; }

    /// <summary>The player has got this many more coins.</summary>
    public event Action<int>? Increased;

    private bool isClosed;

    /// <summary>
    /// Counts the coins that are still flying, and <paramref name="otherCoins"/>. After that the counter takes no more coins.
    /// </summary>
    public void Close(int otherCoins)
    {
        if (isClosed) return;
        isClosed = true;
        Add((ActiveCoinTweenAmount + otherCoins) * perCoin);
        ActiveCoinTweenAmount = 0;
    }

    /// <summary>A coin starts to fly. Returns false if the counter takes no more.</summary>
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
