namespace Dornapel.Game.Levels;

/// <summary>The coins that a play pays: those for winning, and those that fly in on top.</summary>
/// <param name="flyingCoinValue">The number of coins that each flying coin pays.</param>
public sealed class CoinCounter(int winCoins, int flyingCoinValue)
{
    public int Amount => winCoins + ExtraCoinAmount;

    /// <summary>The coins on top of those for winning.</summary>
    public int ExtraCoinAmount { get; private set; }

    /// <summary>The number of coins that are still flying.</summary>
    public int ActiveCoinTweenAmount { get; private set; }

    /// <summary>Raised with the number of coins that were added.</summary>
    public event Action<int>? Increased;

    private bool isClosed;

    /// <summary>
    /// Pays the value of all coins that are still flying, and of the <paramref name="otherCoins"/> that would have followed. After that,
    /// the counter takes no more.
    /// </summary>
    public void Close(int otherCoins)
    {
        if (isClosed) return;
        isClosed = true;
        Add((ActiveCoinTweenAmount + otherCoins) * flyingCoinValue);
        ActiveCoinTweenAmount = 0;
    }

    /// <summary>A coin starts to fly. Returns false if the counter takes no more.</summary>
    internal bool Expect()
    {
        if (!isClosed) ActiveCoinTweenAmount++;
        return !isClosed;
    }

    /// <summary>A flying coin has arrived.</summary>
    internal void AddToCoinItem()
    {
        if (isClosed) return;
        ActiveCoinTweenAmount--;
        Add(flyingCoinValue);
    }

    private void Add(int coins)
    {
        if (coins == 0) return;
        ExtraCoinAmount += coins;
        Increased?.Invoke(coins);
    }
}
