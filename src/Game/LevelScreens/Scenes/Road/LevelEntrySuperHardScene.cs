/*
 * Opens the entry of a very hard level with no lives left, and checks that Play closes it without
 * handing over a selection.
 */
namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelEntrySuperHardScene : RoadScene
{
    protected override void Build()
    {
        Reach(60);
        Game.HeartRefillTimer.SetLifeAmount(0);
        var popup = OpenEntry(60, DifficultyLook.SuperHard);

        Step("play without a life", () => Click(popup.PlayButton));
        Expect("the panel closes, because no life is left", () => popup is { IsOpen: false, LacksLives: true, Selection: null });
    }
}
