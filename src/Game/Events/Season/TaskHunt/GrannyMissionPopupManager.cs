using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>The map of a <see cref="RepeatedTask"/>. It claims the reward by itself, as often as the score allows.</summary>
public sealed class GrannyMissionPopupManager : HuntDialog
{
    private readonly RepeatedTask task;

    public GrannyMissionPopupManager(Ui ui, RepeatedTask task, Vexo_MyEventsInitializer shown) : base(ui, shown)
    {
        this.task = task;
        RewardCaption.Words = Texts["Win Amazing Rewards!"];
        CopyMainTabData();
    }

    protected override void ContinueButtonClicked() => Close();

    /// <summary>Shows the task and its progress. A reward that is due is claimed a moment later.</summary>
    private void CopyMainTabData()
    {
        if (Life.HasEnded) return;
        Show(task.Step, task.GetScore(), Texts["TaskHunt/Help2"]);
        m_descriptionText.Words = Texts["TaskHunt/Step", ("number", task.GetRecord().currentIndex + 1)];
        Clock.After(0.75, ChekRewardClaim, Life);
    }

    private void ChekRewardClaim()
    {
        if (IsOpen && task.Claim() is { } granted) Ui.Rewards.PlayRewardChestAnimation(granted, CopyMainTabData, isVisibleWatchAd: true);
    }
}
