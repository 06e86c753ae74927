/*
 * Shows the current step of GrannyMissions and gives its single button two outcomes. A press asks
 * the hunt for a claim: null closes the panel and raises the play popup, anything else plays the
 * chests, after which AfterClaim draws the map again from the hunt's state at that time.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>The hunt's current task. Its button claims the reward, or leads to the next level.</summary>
public sealed class GranyMissionPopUp : HuntDialog
{
    private readonly GrannyMissions hunt;
    /// <summary>
    /// True from a successful claim until AfterClaim, so that presses while the chests play do
    /// nothing.
    /// </summary>
    private bool isClaiming;

    public GranyMissionPopUp(Ui ui, GrannyMissions hunt, Vexo_MyEventsInitializer shown) : base(ui, shown)
    {
        this.hunt = hunt;
        Name = "TaskHunt";
        RewardCaption.Words = Texts["Win Amazing Rewards!"];
        Init();
    }

    protected override void ContinueButtonClicked()
    {
        if (isClaiming) return;
        // The result of the claim decides what happens, not the caption of the button.
        var claim = hunt.ClaimRewards();
        if (claim is null) GoToLevel();
        else ClaimReward(claim);
    }

    private void Init()
    {
        var step = hunt.Current!;
        var item = Texts[$"TaskHunt/{hunt.CurrentTargetName}"];
        var targetDescription = Texts["TaskHunt/Description", ("count", step.Goal), ("item", item)];
        Show(step, hunt.CurrentCollectedAmount, targetDescription);
        m_descriptionText.Words = GetTaskText(step, item);
        CheckforClaimReward();
    }

    // Shows the paid rewards. The grand prize opens after the task's own chest.
    private void ClaimReward(LadderClaim claim)
    {
        isClaiming = true;
        // Only the last chest carries AfterClaim. With a grand prize the first gets null, or the
        // map would refresh and move on before the prize was taken.
        Ui.Rewards.PlayRewardChestAnimation(claim.Reward, claim.GrandPrize is null ? AfterClaim : null, isVisibleWatchAd: true);
        if (claim.GrandPrize is { } prize) Ui.Rewards.PlayRewardChestAnimation(prize, AfterClaim, isVisibleWatchAd: true);
    }

    private void AfterClaim()
    {
        if (!IsOpen) return;
        isClaiming = false;
        Init();
        OnlyPanelEffect();
        if (!Ui.Game.Options.IsTester) Clock.After(0.5, GoToLevel, Life);
    }

    private void GoToLevel()
    {
        // A player can press the button during the half second that AfterClaim waits. The later
        // call then finds the panel closed, and doesn't raise the play popup twice.
        if (!IsOpen) return;
        Close();
        Vexo_ShowPlayPopup.RaiseOnShowPlayPopUp(hunt.Events.App);
    }

    private void CheckforClaimReward() => ContinueButton.Words = Texts[hunt.IsClaimReady ? "Rewards/Claim" : "Button/Continue"];

    private Words GetTaskText(LadderStep step, Words item) => Texts["TaskHunt/Task", ("count", step.Goal), ("item", item)];
}
