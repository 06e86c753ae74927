using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Events.Season;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Tests.Economy;

namespace Dornapel.Tests.Events.Framework;

/// <summary>Events that need more levels than are left can't be started, and cost nothing.</summary>
public sealed class NoLevelLeftTests
{
    /// <summary>The level of a player who has won all 100 levels.</summary>
    private const int AfterLastLevel = 101;

    [Theory]
    [InlineData(EventKeys.ChefRace, 15)]
    [InlineData(EventKeys.ChefBattle, 13)]
    [InlineData(EventKeys.ChefLeague, 5)]
    [InlineData(EventKeys.SpringMasters, 5)]
    [InlineData(EventKeys.BombDash, 5)]
    [InlineData(EventKeys.FrozenQuest, 7)]
    [InlineData(EventKeys.BoosterRush, 2)]
    public void Events_that_need_more_levels_than_are_left_wait_for_new_levels(string name, int wins)
    {
        // The event needs one more level than there are left.
        using var game = new DrivenGame { Level = AfterLastLevel - (wins - 1) }.Drive("home");
        game.Events.BeginNow(name);
        var shown = game.Events.Shown.First(one => one.Rules.EventName == name);
        Assert.True(shown.Rules is { IsOffered: true, IsWaitingForLevels: true } && shown.Rules.WinsNeeded == wins);

        shown.UnlockedBtnClick();
        Assert.IsType<NoLevelLeft>(Assert.Single(game.App.Ui.Panels));
        Assert.Contains(game.Look.Texts, text => text.Contains($"needs {wins} more levels"));
        // The panel before a level doesn't offer to start the event either.
        game.Drive("press All right; press Level").Expect(look => !look.Controls.Contains("Start"));

        // After the event's end, its button stays until the next homecoming. It still asks for levels, and doesn't announce the next
        // period.
        game.Drive("home").Events.EndNow(name);
        shown.UnlockedBtnClick();
        Assert.IsType<NoLevelLeft>(Assert.Single(game.App.Ui.Panels));

        game.Game.SPrefs.SetInt(DBKeys.Level, AfterLastLevel - wins);
        Assert.False(shown.Rules.IsWaitingForLevels);
    }

    [Fact]
    public void Earlier_stars_count_for_a_player_who_joins_the_league_with_few_levels_left()
    {
        using var game = new DrivenGame { Level = AfterLastLevel - 3 }.Drive("home");
        game.Events.BeginNow(EventKeys.ChefLeague);
        var league = game.Events.GetEvent<Vexo_ChefLeagueController>()!;
        // The league needs five wins, and three levels are left. So the player must already have two stars.
        league.AddScore(1);
        Assert.True(league.IsWaitingForLevels);
        Assert.Null(league.ActivateEvent());
        league.AddScore(1);
        Assert.NotNull(league.ActivateEvent());
    }

    [Fact]
    public void A_booster_rush_that_has_begun_brings_its_sweets_into_the_last_level()
    {
        using var game = new DrivenGame { Level = AfterLastLevel - 2 }.Drive("home");
        var rush = game.Events.GetEvent<Vexo_BoosterRushEvent>()!;
        Assert.False(rush.IsWaitingForLevels);
        game.Drive("press Level; press Play; win; home");
        Assert.Equal((1, false), (rush.FetchEventProgress(), rush.IsWaitingForLevels));
        game.Drive("press Level; press Play; win; home");
        Assert.True(rush.IsWaitingForLevels);
    }

    [Fact]
    public void An_event_that_can_no_longer_be_finished_closes_without_a_loss()
    {
        using var game = new DrivenGame { Level = AfterLastLevel - Vexo_ChefRaceController.EventTarget }.Drive("home");
        game.Events.BeginNow(EventKeys.ChefRace);
        var race = game.Events.GetEvent<Vexo_ChefRaceController>()!;
        var quest = game.Events.GetEvent<FrozenQuestEvent>()!;
        race.ActivateEvent();
        // Starts a match of the Frozen Quest.
        Assert.True(quest.OnCheckForNewMatchMakingData());
        // The levels were won on another device, and too few are left.
        game.Game.SPrefs.SetInt(DBKeys.Level, AfterLastLevel - 3);
        var coins = game.Look.Coins;
        game.Kill().Drive("home; wait 5; home");
        race = game.Events.GetEvent<Vexo_ChefRaceController>()!;
        quest = game.Events.GetEvent<FrozenQuestEvent>()!;
        Assert.Equal((null, FrozenQuestEventState.EVENT_FINISHED, coins), (race.Table, quest.frozenQuestEventState, game.Look.Coins));
    }

    [Fact]
    public void Events_that_need_levels_say_so_and_take_nothing()
    {
        using var game = new DrivenGame { Level = AfterLastLevel };
        var askedForLevels = new HashSet<string>();
        var opened = new List<Popup>();
        game.App.Ui.PanelOpened.Listen(opened.Add);

        for (var day = 0; day < 14; day++)
        {
            opened.Clear();
            game.Drive("home");
            Assert.DoesNotContain(opened, panel => panel.GetType().Namespace!.Contains(".Events."));
            QuestID[] needNoLevel = [QuestID.watchAdTask, QuestID.stayActive, QuestID.sentHelp];
            Assert.All(game.App.Find<DailyQuestsFeature>()!.Quests!.activeQuests, quest =>
                Assert.Contains(quest.taskInfo.TaskId, needNoLevel));

            var coins = game.Look.Coins;
            var shut = game.Events.Shown.Where(one => one is { IsShut: true, Rules.HasClaimAvailable: false }).ToList();
            // As if points were waiting to fly to these buttons
            shut.ForEach(one => one.Rules.LastAddedProgress = 3);
            game.ComeHomeAgain().Drive("home");
            // If the points had flown, all would be gone. The end of a period removes points too, but never those of all events.
            var haveSomeStayed = shut.Count == 0 || shut.Exists(one => one.Rules.LastAddedProgress == 3);
            Assert.True(haveSomeStayed, "Points flew to shut events.");
            foreach (var shown in game.Events.Shown.Where(one => one is { CanEnter: true, Rules.IsWaitingForLevels: true }))
            {
                if (!shown.Face.IsOpenWithoutLevels)
                {
                    Assert.False(shown.Rules.IsOpenOnce, $"{shown.Rules.EventName} counts as opened.");
                    // The button has no mark, and shows progress only beside a reward to claim.
                    Assert.True(shown.State is { Mark: null } state && (state.Progress is null || state.CanCollect), shown.Rules.EventName);
                }

                shown.UnlockedBtnClick();
                var panel = Assert.Single(game.App.Ui.Panels);
                if (shown.Face.IsOpenWithoutLevels)
                {
                    Assert.DoesNotContain("Buy", game.Look.Controls);
                    game.Drive("press Close");
                }
                else
                {
                    Assert.IsType<NoLevelLeft>(panel);
                    game.Drive("press All right");
                    askedForLevels.Add(shown.Rules.EventName);
                }
            }

            Assert.False(game.App.Find<ChefBattleFeature>()!.Event.Controller.ActivateLightningClash());
            Assert.Equal(coins, game.Look.Coins);
            game.Drive("skip 1d; wait 2");
        }

        Assert.Superset(
            new HashSet<string>
            {
                EventKeys.ChefRace, EventKeys.ChefLeague, EventKeys.ChefBattle, EventKeys.CookRush, EventKeys.TaskHunt,
                EventKeys.WeeklyMenu,
            }, askedForLevels);
    }
}
