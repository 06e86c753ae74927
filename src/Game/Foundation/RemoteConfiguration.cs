using System.Text.Json;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Foundation;

/// <summary>
/// Switches that can be turned for players who have the game already. A file beside the game has them from the start, and what a
/// server last handed out lies over that; whatever makes no sense leaves the built-in value.
/// </summary>
public sealed partial class RemoteConfiguration
{
    public const string File = "remote-configuration.json";

    private const string FetchedKey = "FetchedRemoteConfiguration";
    private const int Longest = 100_000;

    /// <summary>For a value that only one room knows.</summary>
    public GameConfigManager Values { get; private set; }

    /// <summary>A tester meets the built-in values, whatever the players' switches say, unless he asks for them.</summary>
    public bool IsSkipped { get; }

    /// <summary>For whoever holds a value of its own.</summary>
    public Signal Changed { get; }

    public bool CanShowBannerAd => Values.GetBoolConfiguration("BannerAdConfig", true);
    public bool IsBubbleAdAvalible => Values.GetBoolConfiguration("BubbleGenerateConfig", false);
    public bool CanShowInterstialOnPopup => Values.GetBoolConfiguration("InterstialAdShowOnPopupConfig", true);
    public bool CanShowAppOpenStartAd => Values.GetBoolConfiguration("OpenAppAdAtGameStartConfig", true);
    public bool CanShowAppOpenAd => Values.GetBoolConfiguration("OpenAppAdConfig", true);

    /// <summary>Seconds between two interstitials.</summary>
    public int InterstialWait => Positive("InterstialConfig", 60);

    /// <summary>Seconds that the start of the game waits for its advertisements at most.</summary>
    public int StartAdsWaitTime => Positive("StartAdsWaitTimeConfig", 42);

    public int characterMaxAreaCount => Positive("CharacterAreaIncreaseConfig", 3);
    public int petMaxAreaCount => Positive("PetAreaIncreaseConfig", 3);

    /// <summary>Percent off in the shop.</summary>
    public int DiscountValue => Positive("DiscountPercentageConfig", 0);

    private readonly GameConfigManager shipped;
    private readonly Preferences store;
    private readonly Log log;

    /// <summary>A game that is being tried out reads the switches whose names end in this.</summary>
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
        Values = shipped.Under(new(IsSkipped ? null : store.Get(FetchedKey), log), suffix);
    }

    /// <summary>Takes what a server has handed out, and keeps it for starts without one. What can't be read changes nothing.</summary>
    public void Activate(string json)
    {
        if (IsSkipped || json == (store.Get(FetchedKey) ?? "{}")) return;
        var isSound = json.Length <= Longest;
        var fetched = new GameConfigManager(json, new((_, _) => isSound = false));
        if (!isSound)
        {
            log.Warn($"Fetch encountered an error. The server's {File} can't be used");
            return;
        }
        store.Set(FetchedKey, json);
        Values = shipped.Under(fetched, suffix);
        Changed.Raise();
    }

    /// <summary>The ids under "intertitialid", "rewardid", "appopenid" or "bannerid"; none unless "adidflowenable" says so.</summary>
    public IReadOnlyList<string> AdUnitIds(string key) => !Values.GetBoolConfiguration("adidflowenable", false) ? []
        : [.. Values.GetJsonConfiguration<Dictionary<string, JsonElement>>(key, []).Values.Select(id => id.ToString())];

    private int Positive(string name, int defaultValue)
    {
        var value = Values.GetFloatConfiguration(name, defaultValue);
        return value is >= 1 and < int.MaxValue ? (int)value : defaultValue;
    }
}
