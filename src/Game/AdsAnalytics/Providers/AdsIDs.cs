namespace Dornapel.Game.AdsAnalytics;

/// <summary>Which unit of the network a format asks: the remote ones in turn while they fail, or else the built-in one.</summary>
/// <param name="remote">Asked each time, as the configuration may arrive after the start.</param>
internal sealed class AdsIDs(string builtIn, Func<IReadOnlyList<string>> remote)
{
    public string BuiltIn => builtIn;

    public bool AreRemote => remote().Count > 0;

    public int FailIndex { get; set; }

    /// <summary>How often the whole list has failed; without a list, the built-in unit.</summary>
    public int FailCounter { get; set; }

    private string? chosen;

    public string Choose()
    {
        if (!AreRemote) return builtIn;
        if (FailIndex == 0) chosen = remote()[0];
        return chosen ?? builtIn;
    }

    /// <summary>Goes on to the next remote unit. False when the list has failed so many <paramref name="rounds"/> already.</summary>
    public bool Rotate(int rounds)
    {
        chosen = null;
        if (FailCounter >= rounds) return false;
        if (++FailIndex >= remote().Count)
        {
            FailIndex = 0;
            FailCounter += 1;
        }
        chosen = remote()[FailIndex];
        return true;
    }

    public void Reset()
    {
        FailIndex = 0;
        FailCounter = 0;
    }
}
