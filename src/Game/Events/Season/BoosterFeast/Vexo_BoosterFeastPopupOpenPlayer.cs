using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>A new week has no panel of its own: on coming home, its bar hops.</summary>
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
