using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>What the player allows. It belongs to this machine, not to the save.</summary>
public sealed class Consent(Preferences store)
{
    /// <summary>The player has seen the question through.</summary>
    public bool IsAnswered { get => store.Has(DBKeys.ConsentFormOpenOnce); set => Set(DBKeys.ConsentFormOpenOnce, value ? "1" : null); }

    /// <summary>Statistics never leave the machine, so they are kept until the player says no.</summary>
    public bool AllowsStatistics
    {
        get => store.Get(DBKeys.ConsentStatistics) != "0";
        set => Set(DBKeys.ConsentStatistics, value ? "1" : "0");
    }

    /// <summary>A network may remember the player and choose for him only after he has said yes.</summary>
    public bool AllowsPersonalAds
    {
        get => store.Get(DBKeys.ConsentPersonalAds) == "1";
        set => Set(DBKeys.ConsentPersonalAds, value ? "1" : "0");
    }

    private void Set(string key, string? value)
    {
        if (value is null) store.Delete(key);
        else store.Set(key, value);
    }
}
