using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Tests.Economy;

namespace Dornapel.Tests.Events.Framework;

/// <summary>After the last level, events that can't be won cost nothing and are not offered.</summary>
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
    public void Events_that_need_more_wins_than_there_are_levels_left_are_not_offered(string name, int wins)
    {
        // One level too few is left.
        using var game = new DrivenGame { Level = AfterLastLevel - (wins - 1) }.Drive("home");
        game.Events.BeginNow(name);
        var shown = game.Events.Shown.First(one => one.Rules.EventName == name);
        Assert.True(shown.Rules is { IsOffered: true, IsWaitingForLevels: true } && shown.Rules.WinsNeeded == wins);

        shown.UnlockedBtnClick();
        Assert.IsType<NoLevelLeft>(Assert.Single(game.App.Ui.Panels));
        Assert.Contains(game.Look.Texts, text => text.Contains($"needs {wins} more levels"));
        game.Drive("press All right; press Level").Expect(look => !look.Controls.Contains("Start"));

        // The button stays until the next homecoming, but doesn't announce another day.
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
        league.AddScore(1);
        Assert.True(league.IsWaitingForLevels);
        Assert.Null(league.ActivateEvent());
        league.AddScore(1);
        Assert.NotNull(league.ActivateEvent());
    }

    [Fact]
    public void An_event_that_can_no_longer_be_finished_closes_without_a_loss()
    {
        using var game = new DrivenGame { Level = 86 }.Drive("home");
        game.Events.BeginNow(EventKeys.ChefRace);
        var race = game.Events.GetEvent<Vexo_ChefRaceController>()!;
        var quest = game.Events.GetEvent<FrozenQuestEvent>()!;
        race.ActivateEvent();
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
            Assert.All(game.App.Find<DailyQuestsFeature>()!.Quests!.activeQuests, quest =>
                Assert.Contains(quest.taskInfo.TaskId, (QuestID[])[QuestID.watchAdTask, QuestID.stayActive, QuestID.sentHelp]));

            var coins = game.Look.Coins;
            var shut = game.Events.Shown.Where(one => one is { IsShut: true, Rules.HasClaimAvailable: false }).ToList();
            shut.ForEach(one => one.Rules.LastAddedProgress = 3);
            game.ComeHomeAgain().Drive("home");
            Assert.True(shut.Count == 0 || shut.Exists(one => one.Rules.LastAddedProgress == 3), "Points flew to what is shut.");
            foreach (var shown in game.Events.Shown.Where(one => one is { CanEnter: true, Rules.IsWaitingForLevels: true }))
            {
                // A button that can't be used shows neither progress nor a mark, except for a reward that waits.
                Assert.True(shown is { Rules.IsOpenOnce: false, State: { Mark: null, Progress: null } or { Mark: null, CanCollect: true } }
                    || shown.Face.IsOpenWithoutLevels, shown.Rules.EventName);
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
                }

                askedForLevels.Add(shown.Rules.EventName);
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
