using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Pays the reward for a newer version, at the first homecoming after the update.</summary>
internal sealed class Vexo_UpdateRewardAnimation(Ui ui, Vexo_UpdateChecker checker, RewardList reward) : BaseLevelSceneStartAnimation
{
    public override bool CheckForAnimationPlay() => checker.IsRewardDue;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        ui.Open(new UpdatePanel(ui, reward, isUpdateClaimPanel: true, Claim));

        void Claim() => ui.Rewards.PlayRewardChestAnimation(
            checker.GiveReward(), actionToCallOnAnimationOver, ui.Texts["Upgrade Reward!"], isVisibleWatchAd: true);
    }
}
