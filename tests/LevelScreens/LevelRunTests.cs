/*
 * Drives a game through scripted presses and checks what remains once a level is left: scene,
 * lives, level number and clock. The steps of a script run in order, so each relies on the screen
 * that the steps before it opened.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;

namespace Dornapel.Tests.LevelScreens;

/// <summary>Goes through whole levels with nothing but presses, from the start to the next level.</summary>
public sealed class LevelRunTests
{
    [Fact]
    public void A_level_is_won_and_leads_on_and_the_next_is_bought_back_and_left()
    {
        using var game = new DrivenGame { Data = { ["out-of-moves-offers.json"] = """[{ "coinAmount": 300, "moveCount": 5 }]""" } };
        game.Drive("win; press Continue; home; press Level; press Play; lose; press 300");
        var play = game.App.Scene.Play!;
        Assert.Equal((PlayStep.Playing, 5), (play.State.Step, play.Moves.Left));
        game.Drive("wait 1; back");
        // The question about leaving is open by now, and the game clock has to stand still behind
        // it.
        var now = game.Game.Clocks.Game.Now;
        game.Drive("wait 1");
        Assert.Equal(now, game.Game.Clocks.Game.Now);
        game.Drive("press Leave; home").Expect(look => look is { Scene: SceneKind.Home, Lives: 4, Level: 2 });
        Assert.Null(game.App.Scene.Play);
    }

    [Fact]
    public void Who_leaves_the_first_level_again_and_again_can_still_play_it()
    {
        using var game = new DrivenGame();
        // The null-forgiving mark makes a refused entry throw, so all seven rounds must get a
        // level.
        for (var i = 0; i < 7; i++) game.App.Levels.Enter()!.Dispose();
        Assert.Equal(1, game.Game.MyDB.GetRewardData(RewardTypes.Life));
    }
}
