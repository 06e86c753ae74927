using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Pays a gift for signing in. The home screen never plays this step by itself, only testers can start it.</summary>
public sealed class Vexo_FirstTimeLoginRewardAnimation(Ui ui, RewardList rewardToGiveOnLogin) : BaseLevelSceneStartAnimation
{
    public override bool CheckForAnimationPlay() => false;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) =>
        ui.Rewards.FlyToCounters(ui.Game.Rewards.Grant(rewardToGiveOnLogin), then: actionToCallOnAnimationOver);
}
