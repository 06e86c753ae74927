/*
 * Sets up a DrivenGame at level 46, on a day chosen for the named event, with the shared features
 * and the one rival feature that this event needs. A test calls Driven first, then looks up the
 * running event with Contest and compares Coins before and after. Report sends level starts and
 * results straight to the game's InGameEventsHandler, so the contest moves on without a board
 * being played.
 */
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.EventsPage;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Tests.Events.Competitive;

/// <summary>Makes games in which one event against rivals runs, and reports levels to it.</summary>
internal static class Rivals
{
    private const int PlayedLevel = 46;

    /// <param name="hasAccount">Whether the player can sign in, and gets lessons.</param>
    public static DrivenGame Driven(string eventName, bool hasAccount = false) => new()
    {
        Level = PlayedLevel,
        Now = GameOptions.FirstDayOfTests.AddDays(DaysUntil(eventName)),
        Features = () => Dornapel.Game.Features.All().Where(feature => feature switch
        {
            ChefRaceFeature => eventName == EventKeys.ChefRace,
            ChefBattleFeature => eventName == EventKeys.ChefBattle,
            ChefLeagueFeature => eventName == EventKeys.ChefLeague,
            LeaderboardEventsFeature => eventName is EventKeys.BombDash or EventKeys.SpringMasters,
            AccountFeature or LessonsFeature => hasAccount,
            _ => feature is LevelRoadFeature or SocialDataFeature or TeamsFeature or EventsFeature or EventsPageFeature,
        }),
    };

    extension(DrivenGame game)
    {
        public int Coins => game.Game.MyDB.GetRewardData(RewardTypes.Coin);

        // Throws if the event isn't in the game's list or isn't a Contest, so a test with a wrong
        // name or day stops here.
        public Contest Contest(string eventName) => (Contest)game.Events.AllMyEventsGameObject.First(one => one.EventName == eventName);

        /// <summary>Reports levels to the events without playing them.</summary>
        public void Report(int levels, Action<InGameEventsHandler>? duringLevel = null, bool isWon = true)
        {
            var router = game.App.InGameEventsHandler;
            for (var i = 0; i < levels; i++)
            {
                // The reset marks the start of a level, so it comes before each result. Whatever
                // duringLevel reports falls between the two and belongs to that level.
                router.ResetLevelWinDependentEventProgress(PlayedLevel);
                duringLevel?.Invoke(router);
                if (isWon) router.GameWonCallback(PlayedLevel);
                else router.GameLossCallback(PlayedLevel);
            }
        }
    }

    /// <summary>
    /// Days to add to the first day of the tests. ChefRace, for example, begins three days later,
    /// and an event without a row here runs on the first day itself.
    /// </summary>
    private static int DaysUntil(string eventName) => eventName switch
    {
        EventKeys.BombDash => 2,
        EventKeys.ChefRace => 3,
        EventKeys.SpringMasters => 6,
        _ => 0,
    };
}
