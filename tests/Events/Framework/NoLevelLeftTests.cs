using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.Framework;

namespace Dornapel.Tests.Events.Framework;

/// <summary>After the last level, what can't be won costs nothing.</summary>
public sealed class NoLevelLeftTests
{
    [Fact]
    public void Events_that_need_levels_say_so_and_take_nothing()
    {
        using var game = new DrivenGame { Level = 101 };
        var seen = new HashSet<string>();

        for (var day = 0; day < 14; day++)
        {
            game.Drive("home");
            var coins = game.Look.Coins;
            foreach (var shown in game.Events.Shown.Where(one => one is { IsLetIn: true, Rules.NeedsLevels: true }))
            {
                Assert.False(shown.Rules.IsOpenOnce);
                shown.UnlockedBtnClick();
                Assert.IsType<NoLevelLeft>(Assert.Single(game.App.Ui.Panels));
                game.Drive("press All right");
                seen.Add(shown.Rules.EventName);
            }
            Assert.False(game.App.Find<ChefBattleFeature>()!.Event.Controller.ActivateLightningClash());
            Assert.Equal(coins, game.Look.Coins);
            game.Drive("skip 1d; wait 2");
        }

        Assert.Superset(
            new HashSet<string> { EventKeys.ChefRace, EventKeys.ChefLeague, EventKeys.ChefBattle, EventKeys.CookRush, EventKeys.TaskHunt },
            seen);
    }
}
