/*
 * Checks the variant of the offer in which advertisements can be repeated: three are watched in
 * one popup, which must be closed after the last.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class RepeatedAdsScene : RoadScene
{
    protected override void Build()
    {
        const double collectedShareOfGoals = 0.1;
        var play = Begin(level: 27, collectedShareOfGoals);
        RunOutOfMoves(play);
        // The copy changes the figures for this popup and leaves Data as it was read.
        var popup = Ui.Open(new OutOfMovePopUp(App, play, Data with { repeatsAds = true, movesPack = null }));

        for (var i = 0; i < 3; i++)
        {
            Step("watch an advertisement", () =>
            {
                Click(popup.m_screenOne_WatchAd);
                AdvanceTime(0.2);
            });
        }
        Expect("all three together bring six moves", () => play.Moves.GetRemainingMoves == 6 && !popup.IsOpen);
    }
}
