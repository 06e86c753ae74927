/*
 * Creates the features that plug into the game, in a fixed order. The order matters where one
 * feature builds on another while it plugs in: WeeklyMenuFeature looks up the EventsFeature in
 * PlugInto and adds nothing if it finds no Events there, so keep a feature behind those that it
 * looks up. Such a lookup also lets a feature cope when another is taken out.
 */
using Dornapel.Game.App;

namespace Dornapel.Game;

/// <summary>Everything that stands around the board, in the order in which it starts. Take a line out, and the game runs without it.</summary>
public static class Features
{
    /// <summary>
    /// Each call runs all the constructors and returns new objects. Features can keep what they
    /// build in PlugInto, as WeeklyMenuFeature does with its Menu and Button, so plug in and search
    /// the objects of one call.
    /// </summary>
    public static IEnumerable<IFeature> All() =>
    [
        new LanguageFeature(),
        new GeoCountry(),
        new StatisticsFeature(),
        new AdsFeature(),
        new HelpFeature(),
        new SettingsFeature(),
        new AccountFeature(),
        new DownloadsFeature(),
        new Economy.ShopFeature(),
        new Economy.FreeCoinsFeature(),
        new Economy.SavingsFeature(),
        new Economy.DailyRewardFeature(),
        new Economy.DailyBonusFeature(),
        new Economy.StarBagFeature(),
        new Economy.FestiveBagFeature(),
        new NotificationFeature(),
        new RatingFeature(),
        new UpdateFeature(),
        new MoreAppsFeature(),
        new Economy.LivesFeature(),
        new Economy.BoosterOfferFeature(),
        new Economy.WinStreakFeature(),
        new Economy.StarterPackFeature(),
        new Economy.StarterOfferFeature(),
        new Economy.StarterBundlesFeature(),
        new Economy.SpecialOfferFeature(),
        new Economy.NoAdsFeature(),
        new Economy.VipPassFeature(),
        new Economy.EndlessTreasureFeature(),
        new LevelScreens.LevelRoadFeature(),
        new Home.RoomsFeature(),
        new Home.PacksFeature(),
        new Home.TaskReportsFeature(),
        new Home.LessonsFeature(),
        new Social.Data.SocialDataFeature(),
        new Social.Teams.TeamsFeature(),
        new Social.Teams.TeamChatFeature(),
        new Events.Framework.EventsFeature(),
        new Events.Framework.InboxFeature(),
        new Events.Framework.EventsPageFeature(),
        new Events.Framework.DailyQuestsFeature(),
        new Events.Framework.WeeklyMenuFeature(),
        new Events.Season.SeasonPassFeature(),
        new Events.MiniGames.FrozenQuestFeature(),
        new Events.MiniGames.SecretBoxFeature(),
        new Events.MiniGames.SpinWheelFeature(),
        new Events.MiniGames.PlayTimeFeature(),
    ];
}
