using Dornapel.Game.Foundation;
using Dornapel.Game.Play;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class RushBasketScene : RoadScene
{
    protected override void Build()
    {
        Reach(12);
        App.Sockets.BoosterStreaks.Add(new(Step: () => 3));
        // The booster bar shows a mallet that has run out.
        Game.MyDB.SaveRewardData(RewardTypes.TapBreaker, 0);
        App.Plug(new LevelRoadFeature()).Road.Enter(boosters: new());
        for (var i = 0; i < 100 && App.Scene.Play?.State.Step != PlayStep.Boosters; i++) PassTime(0.1);
        PassTime(0.9);

        Step("let the sweets land", () => PassTime(2));
        Expect("three special sweets lie ready", () => App.Scene.Play!.Level.Board.Count(square => square.HasFreePowerBoost) == 3);
    }
}
