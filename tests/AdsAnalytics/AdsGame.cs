using System.Text.Json.Nodes;
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Tests.AdsAnalytics;

/// <summary>Helpers for the tests of advertisements and statistics.</summary>
internal static class AdsGame
{
    public const string AllFormats = """
        {
          "Formats": ["RewardedVideo", "Interstitial", "Banner", "AppOpen"], "adBubbles": [{ "Star": 5 }],
          "UnitIds": { "RewardedVideo": "r", "Interstitial": "i", "Banner": "b", "AppOpen": "a" },
          "TestUnitIds": { "RewardedVideo": "tr", "Interstitial": "ti", "Banner": "tb", "AppOpen": "ta" }
        }
        """;

    /// <summary>A home with only the settings, advertisements and statistics.</summary>
    public static IEnumerable<IFeature> OnlyAds(Func<GameApp, IAdNetwork>? network = null) =>
        [new StatisticsFeature(), new AdsFeature(network), new SettingsFeature()];

    extension(DrivenGame game)
    {
        public AdsMaster Ads => game.App.Ads;

        public BakeryAdNetwork Network => (BakeryAdNetwork)game.Ads.Provider!.Network;

        public bool ShowsAd => game.App.Ui.Panels.Any(panel => panel is HouseAd);

        public int Coins => game.Game.MyDB.GetRewardData(RewardTypes.Coin);

        /// <summary>The lines of a statistics file, each as its values without the time, separated by spaces.</summary>
        public List<string> Lines(string file)
        {
            var path = Path.Combine(game.Folder, file);
            var lines = File.Exists(path) ? File.ReadAllLines(path) : [];
            return [.. lines.Select(line => string.Join(" ", JsonNode.Parse(line)!.AsObject().Skip(1).Select(value => value.Value)))];
        }
    }

    /// <summary>A place in the game that pays 100 coins for an advertisement.</summary>
    public sealed class Placement(Ui ui) : IAdRewardProvider
    {
        /// <summary>For each request, whether an advertisement was ready. Ignored requests are left out.</summary>
        public List<bool> WasReady { get; } = [];

        public void WatchAds() => ui.Ads.ShowRewardedAd(this, WasReady.Add, WatchAdTypes.SpinWheel);

        public void GiveAdWatchReward() => ui.Game.Rewards.Grant([new(RewardTypes.Coin, 100)]);
    }
}
