using Dornapel.Game.Foundation;
using Dornapel.Game.Play;

namespace Dornapel.Game.LevelScreens.Scenes;

/// <summary>After three wins in a row, a basket throws special sweets onto the board of the next level.</summary>
public sealed class RushBasketScene : RoadScene
{
    protected override void Build()
    {
        Reach(12);
        App.Sockets.BoosterStreaks.Add(new(Step: () => 3));
        // The booster bar shows a mallet that has run out.
        Game.MyDB.SaveRewardData(RewardTypes.TapBreaker, 0);
        App.Plug(new LevelRoadFeature()).Road.Enter(boosters: new());
        for (var i = 0; i < 100 && App.Scene.Play?.State.Step != PlayStep.Boosters; i++) AdvanceTime(0.1);
        AdvanceTime(0.9);

        Step("let the sweets land", () => AdvanceTime(2));
        Expect("three special sweets lie ready", () => App.Scene.Play!.Level.Board.Count(square => square.HasFreePowerBoost) == 3);
    }
}
