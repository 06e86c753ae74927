using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>A gift for signing in flies to the counters. It is never due: only a tester plays it.</summary>
public sealed class Vexo_FirstTimeLoginRewardAnimation(Ui ui, RewardList rewardToGiveOnLogin) : BaseLevelSceneStartAnimation
{
    public override bool CheckForAnimationPlay() => false;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) =>
        ui.Rewards.FlyToCounters(ui.Game.Rewards.Grant(rewardToGiveOnLogin), then: actionToCallOnAnimationOver);
}
