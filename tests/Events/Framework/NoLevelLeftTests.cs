using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Tests.Events.Framework;

/// <summary>After the last level, what can't be won costs nothing and invites nobody.</summary>
public sealed class NoLevelLeftTests
{
    [Fact]
    public void Events_that_need_levels_say_so_and_take_nothing()
    {
        using var game = new DrivenGame { Level = 101 };
        var (seen, opened) = (new HashSet<string>(), new List<Popup>());
        game.App.Ui.PanelOpened.Listen(opened.Add);

        for (var day = 0; day < 14; day++)
        {
            opened.Clear();
            game.Drive("home");
            Assert.DoesNotContain(opened, panel => panel.GetType().Namespace!.Contains(".Events."));
            Assert.All(game.App.Find<DailyQuestsFeature>()!.Quests!.activeQuests, quest =>
                Assert.Contains(quest.taskInfo.TaskId, (QuestID[])[QuestID.watchAdTask, QuestID.stayActive, QuestID.sentHelp]));
            var coins = game.Look.Coins;
            foreach (var shown in game.Events.Shown.Where(one => one is { IsLetIn: true, Rules.NeedsLevels: true }))
            {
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
                seen.Add(shown.Rules.EventName);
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
            }, seen);
    }
}
