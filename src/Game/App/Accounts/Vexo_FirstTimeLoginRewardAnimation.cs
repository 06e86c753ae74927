using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Flies a gift for signing in to the counters. It never plays by itself, only for testers.</summary>
public sealed class Vexo_FirstTimeLoginRewardAnimation(Ui ui, RewardList rewardToGiveOnLogin) : BaseLevelSceneStartAnimation
{
    public override bool CheckForAnimationPlay() => false;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) =>
        ui.Rewards.FlyToCounters(ui.Game.Rewards.Grant(rewardToGiveOnLogin), then: actionToCallOnAnimationOver);
}
