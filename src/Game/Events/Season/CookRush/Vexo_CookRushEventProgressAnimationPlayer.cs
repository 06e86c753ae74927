/*
 * Runs as one of the steps of the home screen. While a chest can be claimed, it opens the event's
 * page first and passes ShowResult on as what follows; otherwise it goes straight to the result.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>Opens the filled chests when the player comes home, and shows the result of a rush that has ended.</summary>
internal sealed class Vexo_CookRushEventProgressAnimationPlayer(Ui ui, Vexo_CookRushEvent rush, Vexo_MyEventsInitializer shown)
    : BaseLevelSceneStartAnimation
{
    public override int Panels => rush.IsClaimReady ? 2 : 1;

    public override bool CheckForAnimationPlay() => rush.IsClaimReady || rush.CanShowSantasFortuneEventEndPopup();

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        if (rush.IsClaimReady) shown.UnlockedBtnClick(ShowResult);
        else ShowResult();

        void ShowResult()
        {
            // The page can close with a chest still unclaimed, and the result then waits for a
            // later visit. The action is called all the same, so that the home screen can go on.
            var hasUnopenedChest = rush.IsClaimReady;
            if (hasUnopenedChest || !rush.CanShowSantasFortuneEventEndPopup()) actionToCallOnAnimationOver();
            else ui.Open(new Vexo_CookRushEventEndPanel(ui, rush)).Closed += actionToCallOnAnimationOver;
        }
    }
}
