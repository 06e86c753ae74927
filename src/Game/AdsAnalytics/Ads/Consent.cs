using Dornapel.Game.PlayerData;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>The player's privacy choices. They are stored on the device, not in the save.</summary>
public sealed class Consent(Preferences store)
{
    /// <summary>Whether the player has seen the question and closed it.</summary>
    public bool IsAnswered { get => store.Has(DBKeys.ConsentFormOpenOnce); set => Set(DBKeys.ConsentFormOpenOnce, value ? "1" : null); }

    /// <summary>Statistics never leave the device, so they are on until the player refuses.</summary>
    public bool AllowsStatistics
    {
        get => store.Get(DBKeys.ConsentStatistics) != "0";
        set => Set(DBKeys.ConsentStatistics, value ? "1" : "0");
    }

    /// <summary>Personal advertisements are off until the player agrees.</summary>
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
