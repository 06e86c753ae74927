using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class RepeatedAdsScene : RoadScene
{
    protected override void Build()
    {
        var play = Begin(27, share: 0.1);
        RunOutOfMoves(play);
        var popup = Ui.Open(new OutOfMovePopUp(App, play, Data with { repeatsAds = true, movesPack = null }));

        for (var i = 0; i < 3; i++)
        {
            Step("watch", () =>
            {
                Click(popup.m_screenOne_WatchAd);
                PassTime(0.2);
            });
        }
        Expect("they bring six moves", () => play.Moves.GetRemainingMoves == 6 && !popup.IsOpen);
    }
}
