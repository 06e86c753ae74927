namespace Dornapel.Game.AdsAnalytics;

/// <summary>Chooses the ad unit that a format requests. Remote units are tried in turn; without any, the built-in one is used.</summary>
/// <param name="remote">Returns the remote units. Called each time, because the configuration may arrive after the start.</param>
internal sealed class AdsIDs(string builtIn, Func<IReadOnlyList<string>> remote)
{
    public string BuiltIn => builtIn;

    public bool AreRemote => remote().Count > 0;

    /// <summary>
    /// The index of the remote unit to request. Once all of them have failed, the banner sets it to 1, to request the built-in unit.
    /// </summary>
    public int FailIndex { get; set; }

    /// <summary>The number of times that the whole remote list has failed. Without a list, the failures of the built-in unit.</summary>
    public int FailCounter { get; set; }

    private string? chosen;

    public string Choose()
    {
        if (!AreRemote) return builtIn;
        if (FailIndex == 0) chosen = remote()[0];
        return chosen ?? builtIn;
    }

    /// <summary>
    /// Moves on to the next remote unit. Returns false if the whole list has already failed <paramref name="rounds"/> times.
    /// </summary>
    public bool Rotate(int rounds)
    {
        chosen = null;
        if (FailCounter >= rounds) return false;
        FailIndex++;
        if (FailIndex >= remote().Count)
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
