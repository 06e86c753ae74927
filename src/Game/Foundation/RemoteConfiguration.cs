using System.Text.Json;
using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>
/// Switches that can be turned for players who have the game already. They come from a file beside the game, so they are there
/// from the start; whatever makes no sense leaves the built-in value.
/// </summary>
public sealed class RemoteConfiguration(GameConfigManager values, Log log)
{
    /// <summary>For a value that only one room knows.</summary>
    public GameConfigManager Values => values;

    public bool CanShowBannerAd { get; } = values.GetBoolConfiguration("BannerAdConfig", true);
    public bool IsBubbleAdAvalible { get; } = values.GetBoolConfiguration("BubbleGenerateConfig", false);
    public bool CanShowStartingInterstialAd { get; } = values.GetBoolConfiguration("InterstialAdAtStartConfig", true);
    public bool CanShowStartingInterstialAdFirstTime { get; } = values.GetBoolConfiguration("InterstialAdAtStartFirstTimeConfig", true);
    public bool CanShowInterstialOnPopup { get; } = values.GetBoolConfiguration("InterstialAdShowOnPopupConfig", true);
    public bool CanShowAppOpenStartAd { get; } = values.GetBoolConfiguration("OpenAppAdAtGameStartConfig", true);
    public bool CanShowAppOpenAd { get; } = values.GetBoolConfiguration("OpenAppAdConfig", true);
    public bool isStartingFlowAvalible { get; } = values.GetBoolConfiguration("StartingFlowConfig", false);

    /// <summary>Seconds between two interstitials.</summary>
    public int InterstialWait { get; } = Positive(values, "InterstialConfig", 60);

    /// <summary>Seconds that the start of the game waits for its advertisements at most.</summary>
    public int StartAdsWaitTime { get; } = Positive(values, "StartAdsWaitTimeConfig", 42);

    public int CharacterMaxAreaCount { get; } = Positive(values, "CharacterAreaIncreaseConfig", 3);
    public int PetMaxAreaCount { get; } = Positive(values, "PetAreaIncreaseConfig", 3);

    /// <summary>Percent off in the shop.</summary>
    public int DiscountValue { get; } = Positive(values, "DiscountPercentageConfig", 0);

    /// <summary>The ids under "intertitialid", "rewardid", "appopenid" or "bannerid"; none unless "adidflowenable" says so.</summary>
    public IReadOnlyList<string> AdUnitIds(string key)
    {
        var text = values.GetStringConfiguration(key, "");
        if (text == "" || !values.GetBoolConfiguration("adidflowenable", false)) return [];
        try
        {
            return [.. JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(text)!.Values.Select(id => id.ToString())];
        }
        catch (JsonException e)
        {
            log.Error($"The list {key} can't be read: {e.Message}");
            return [];
        }
    }

    private static int Positive(GameConfigManager values, string name, int defaultValue)
    {
        var value = values.GetFloatConfiguration(name, defaultValue);
        return value is >= 1 and < int.MaxValue ? (int)value : defaultValue;
    }
}
