using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>Makes the feast's bar hop when the player first comes home in a new week. It opens no panel.</summary>
internal sealed class Vexo_BoosterFeastPopupOpenPlayer(Vexo_BoosterFeastEvent feast, BoosterFeastFeature feature)
    : BaseLevelSceneStartAnimation
{
    public override int Panels => 0;

    public override bool CheckForAnimationPlay() => feast is { isStartedNewSession: true, IsWaitingForLevels: false };

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        feast.isStartedNewSession = false;
        feature.Bar?.DoClickAnimation(ClickAnimation.Sizes.Size3);
        actionToCallOnAnimationOver();
    }
}
