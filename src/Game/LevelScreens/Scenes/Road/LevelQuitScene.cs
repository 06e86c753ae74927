/*
 * Opens the question about leaving over a running level, with a win streak and three further
 * stakes to lose, and checks the play's own step after each answer.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Economy;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelQuitScene : RoadScene
{
    protected override void Build()
    {
        App.Plug(new WinStreakFeature());
        // The streak is stored before the level begins and the question opens, so that it counts
        // among what the player may lose.
        Game.MyDB.SETDATA(DBKeys.levelWinStreakCount, 7);
        var play = Begin(level: 27);
        // The stakes are added before the panel is made. They cover an amount with a drop type, a
        // plain amount, and one with a standing text.
        App.Sockets.LevelStakes.Add(() => new("drops/BlueColor", amount: 14, DropItemType.BlueColor));
        App.Sockets.LevelStakes.Add(() => new("drops/Bomb", amount: 2));
        App.Sockets.LevelStakes.Add(() => new("drops/Penguin", amount: 1) { Standing = "2/7" });
        var popup = Ui.Open(new LevelQuitPopup(App, play));

        Step("play on", () => Click(popup.ContinueButton));
        Expect("the level goes on", () => popup.Parent is null && play.State.Step == PlayStep.Playing);
        Step("ask again", () => popup = Ui.Open(new LevelQuitPopup(App, play)));
        Step("leave", () => Click(popup.QuitButton));
        // Leaving counts as a loss: the quit button takes the play from Playing to Lost.
        Expect("the level is left", () => popup.Parent is null && play.State.Step == PlayStep.Lost);
    }
}
