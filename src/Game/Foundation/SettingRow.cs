/*
 * Describes the known settings in two tables, one for each file, and checks values in two
 * independent ways. Allows compares a number with the limits of its row, while LogFaults picks the
 * getter that suits the row's kind and discards the result, since only what the table logs on the
 * way matters. Names are matched exactly, including case and odd spellings: RemoteConfiguration
 * reads "InterstialConfig", so a row under a tidier name would no longer apply to that value, and
 * Allows would then accept any number for it. A name written twice in one table keeps only its
 * last row.
 */
using System.Text.Json;

namespace Dornapel.Game.Foundation;

/// <summary>The values that a setting may have. The limits apply only to numbers.</summary>
public sealed record SettingRow(SettingKind Kind, double Min = 0, double Max = int.MaxValue)
{
    /// <summary>The settings that settings.json may contain, by name.</summary>
    public static readonly IReadOnlyDictionary<string, SettingRow> OfGame = new Dictionary<string, SettingRow>
    {
        ["StoreLink"] = new(SettingKind.Address),
        ["LiveSupportLink"] = new(SettingKind.Address),
        ["PrivaryPolicyLink"] = new(SettingKind.Address),
        ["PageLink"] = new(SettingKind.Address),
        ["PhotosLink"] = new(SettingKind.Address),
        ["VideosLink"] = new(SettingKind.Address),
        ["NewsLink"] = new(SettingKind.Address),
        ["MoreAppsLink"] = new(SettingKind.Address),
        ["MoreAppsList"] = new(SettingKind.Address),
        ["MoreAppsPage"] = new(SettingKind.Address),
        ["MaxLevel"] = new(SettingKind.WholeNumber, Min: 1),
        ["Server"] = new(SettingKind.Servers),
        ["Social.IsComingSoon"] = new(SettingKind.Switch),
        ["PackAddress"] = new(SettingKind.Address),
        ["PackTestAddress"] = new(SettingKind.Address),
        ["PackPatience"] = new(SettingKind.Number),
        ["IsLoadAssetBundleFromFile"] = new(SettingKind.Switch),
        ["characterLocalAreaCount"] = new(SettingKind.WholeNumber, Min: 1),
        ["petLocalAreaCount"] = new(SettingKind.WholeNumber, Min: 1),
        ["TimeAddresses"] = new(SettingKind.Addresses),
        ["IsDeviceTimer"] = new(SettingKind.Switch),
        ["IsGlobalTestMode"] = new(SettingKind.Switch),
        ["ShowDownloadAll"] = new(SettingKind.Switch),
        ["SkipEnding.MinLevel"] = new(SettingKind.WholeNumber),
        ["EasyMode.minLevel"] = new(SettingKind.WholeNumber),
        ["EasyMode.lastWinMargin"] = new(SettingKind.WholeNumber),
        ["HardMode.lastN"] = new(SettingKind.WholeNumber),
        ["HardMode.lastNWin"] = new(SettingKind.WholeNumber),
        ["CoinReward.HardLevelMultiplier"] = new(SettingKind.WholeNumber, Min: 1),
        ["CoinAmoutForLife"] = new(SettingKind.WholeNumber),
        ["MultiColorBooster.Combo.Bomb"] = new(SettingKind.WholeNumber, Max: 100),
        ["MultiColorBooster.Combo.Rocket"] = new(SettingKind.WholeNumber, Max: 100),
        ["MultiColorBooster.Combo.Propeller"] = new(SettingKind.WholeNumber, Max: 100),
        ["remoteConfigType"] = new(SettingKind.Text),
        ["forTestOn"] = new(SettingKind.Switch),
    };

    /// <summary>The settings that remote-configuration.json may contain, by name. The number 0 stands for the built-in value.</summary>
    public static readonly IReadOnlyDictionary<string, SettingRow> OfRemoteConfiguration = new Dictionary<string, SettingRow>
    {
        ["BannerAdConfig"] = new(SettingKind.Switch),
        ["BubbleGenerateConfig"] = new(SettingKind.Switch),
        ["CharacterAreaIncreaseConfig"] = new(SettingKind.Number),
        ["DiscountPercentageConfig"] = new(SettingKind.Number, Max: 100),
        ["InterstialAdAtStartConfig"] = new(SettingKind.Switch),
        ["InterstialAdAtStartFirstTimeConfig"] = new(SettingKind.Switch),
        ["InterstialAdShowOnPopupConfig"] = new(SettingKind.Switch),
        ["InterstialConfig"] = new(SettingKind.Number),
        ["OpenAppAdAtGameStartConfig"] = new(SettingKind.Switch),
        ["OpenAppAdConfig"] = new(SettingKind.Switch),
        ["PetAreaIncreaseConfig"] = new(SettingKind.Number),
        ["StartAdsWaitTimeConfig"] = new(SettingKind.Number),
        ["StartingFlowConfig"] = new(SettingKind.Switch),
        ["LatestVersion"] = new(SettingKind.Version),
        ["adidflowenable"] = new(SettingKind.Switch),
        ["intertitialid"] = new(SettingKind.Ids),
        ["rewardid"] = new(SettingKind.Ids),
        ["appopenid"] = new(SettingKind.Ids),
        ["bannerid"] = new(SettingKind.Ids),
    };

    /// <summary>Whether a value is allowed under this name. An unknown name allows any value.</summary>
    public static bool Allows(string name, double value)
    {
        // The caller passes only a name and not the file it comes from, so both tables are
        // searched, and the game's settings come first. The tables have no name in common, so the
        // order has no effect yet. If a name were added to both, the limits in OfGame would decide
        // for both files. A missing name gives null, which leads on to the second table.
        var row = OfGame.GetValueOrDefault(name) ?? OfRemoteConfiguration.GetValueOrDefault(name);
        // Both limits are included: "MultiColorBooster.Combo.Bomb" accepts 0 and 100 but neither
        // -1 nor 101, and "MaxLevel" refuses 0 because its Min is 1. A row that sets no limits
        // still refuses negative numbers, so a setting that may go below zero needs a Min of its
        // own. NaN fails both comparisons and is therefore refused for a known name. The null
        // check has to come first, as an unknown name has no row to compare with.
        return row is null || (value >= row.Min && value <= row.Max);
    }

    /// <summary>Reads a value as the game does, so that the table logs its faults.</summary>
    internal void LogFaults(GameConfigManager table, string name) => _ = Kind switch
    {
        SettingKind.Address => table.GetAddressConfiguration(name),
        SettingKind.Addresses => table.GetAddressesConfiguration(name),
        SettingKind.Servers => table.GetServersConfiguration(name, mayBePlain: true),
        SettingKind.Version => table.GetVersionConfiguration(name),
        SettingKind.Switch => table.GetBoolConfiguration(name, false),
        SettingKind.WholeNumber => table.GetIntConfiguration(name, 0),
        SettingKind.Number => table.GetFloatConfiguration(name, 0),
        SettingKind.Ids => table.GetJsonConfiguration<Dictionary<string, JsonElement>>(name, []),
        _ => (object?)null, // Any text is allowed.
    };
}
