using System.Text.Json;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Foundation;

/// <summary>
/// Switches that can be changed for players who have the game already. A file beside the game has the first values, and the latest values
/// from a server override them. A value that makes no sense is replaced by a default from the code.
/// </summary>
public sealed partial class RemoteConfiguration
{
    public const string File = "remote-configuration.json";

    private const string FetchedKey = "FetchedRemoteConfiguration";
    private const int MaxLength = 100_000;

    /// <summary>All switches by name, also those without a property below.</summary>
    public GameConfigManager Values { get; private set; }

    /// <summary>Whether all switches have the defaults from the code: for testers, unless the setting "forTestOn" is on.</summary>
    public bool IsSkipped { get; }

    /// <summary>Raised when a server has changed the switches, for code that keeps a copy of a value.</summary>
    public Signal Changed { get; }

    public bool CanShowBannerAd => Values.GetBoolConfiguration("BannerAdConfig", true);
    public bool IsBubbleAdAvalible => Values.GetBoolConfiguration("BubbleGenerateConfig", false);
    public bool CanShowInterstialOnPopup => Values.GetBoolConfiguration("InterstialAdShowOnPopupConfig", true);
    public bool CanShowAppOpenStartAd => Values.GetBoolConfiguration("OpenAppAdAtGameStartConfig", true);
    public bool CanShowAppOpenAd => Values.GetBoolConfiguration("OpenAppAdConfig", true);

    /// <summary>The time between two interstitials, in seconds.</summary>
    public int InterstialWait => Positive("InterstialConfig", 60);

    /// <summary>How long the start of the game waits for its advertisements at most, in seconds.</summary>
    public int StartAdsWaitTime => Positive("StartAdsWaitTimeConfig", 42);

    public int characterMaxAreaCount => Positive("CharacterAreaIncreaseConfig", 3);
    public int petMaxAreaCount => Positive("PetAreaIncreaseConfig", 3);

    /// <summary>The discount in the shop, in per cent.</summary>
    public int DiscountValue => Positive("DiscountPercentageConfig", 0);

    private readonly GameConfigManager shipped;
    private readonly Preferences store;
    private readonly Log log;

    /// <summary>"_Test" if this game reads the switches for tests, whose names end in it. Otherwise empty.</summary>
    private readonly string suffix;

    public RemoteConfiguration(Func<string, string?> readData, GameConfigManager settings, bool isTester, Preferences store, Log log)
    {
        this.store = store;
        this.log = log;
        Changed = new(log, nameof(Changed));
        IsSkipped = isTester && !settings.GetBoolConfiguration("forTestOn", false);
        var remoteConfigType = settings.GetConfiguration("remoteConfigType").ToEnum(RemoteConfigType.Live);
        suffix = remoteConfigType is RemoteConfigType.Test or RemoteConfigType.Ios_Test ? GameConfigManager.TestSuffix : "";
        shipped = new(IsSkipped ? null : readData(File), log);
        Values = shipped.OverriddenBy(new(IsSkipped ? null : store.Get(FetchedKey), log), suffix);
    }

    /// <summary>
    /// Applies the values from a server, and stores them for starts without a server. A text that can't be read changes nothing.
    /// </summary>
    public void Activate(string json)
    {
        if (IsSkipped) return;
        var current = store.Get(FetchedKey) ?? "{}";
        if (json == current) return;

        // A GameConfigManager reports faults only to its log.
        var hasFaults = false;
        var fetched = new GameConfigManager(json, new((_, _) => hasFaults = true));
        if (hasFaults || json.Length > MaxLength)
        {
            log.Warn($"Fetch encountered an error. The server's {File} can't be used");
            return;
        }
        store.Set(FetchedKey, json);
        Values = shipped.OverriddenBy(fetched, suffix);
        Changed.Raise();
    }

    /// <summary>The ids under "intertitialid", "rewardid", "appopenid" or "bannerid". Empty unless "adidflowenable" is on.</summary>
    public IReadOnlyList<string> AdUnitIds(string key)
    {
        if (!Values.GetBoolConfiguration("adidflowenable", false)) return [];
        var ids = Values.GetJsonConfiguration<Dictionary<string, JsonElement>>(key, []);
        return [.. ids.Values.Select(id => id.ToString())];
    }

    private int Positive(string name, int defaultValue)
    {
        var value = Values.GetFloatConfiguration(name, defaultValue);
        return value is >= 1 and < int.MaxValue ? (int)value : defaultValue;
    }
}
