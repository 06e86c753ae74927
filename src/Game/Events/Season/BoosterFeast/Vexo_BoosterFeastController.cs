using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>All steps of the feast, with the grand prize at the top.</summary>
public sealed class Vexo_BoosterFeastController : FullPage
{
    public Vexo_VerticleRecyclableScrollView<Column, int> myInfiniteScroll { get; }

    /// <summary>The current step's reward, at the end of the bar.</summary>
    public Button Reward => bar.Reward!;

    private readonly Vexo_BoosterFeastEvent boosterHarvestEvent;
    private readonly LadderBar bar;
    private int currentStepIndex = -1;

    public Vexo_BoosterFeastController(Ui ui, Vexo_BoosterFeastEvent boosterHarvestEvent)
        : base(ui, ui.Texts["Event/BoosterFeast"], Theme.Purple, "season/HeaderBoosterFeast")
    {
        this.boosterHarvestEvent = boosterHarvestEvent;
        Name = "BoosterFeast";
        Page.SetBackdrop("season/BackdropBoosterFeast");
        Page.Head.Height -= 26;
        AddHelp(ClickedMoreInfoBtn);
        bar = new(ui, 760);
        bar.ClaimPressed += Claim;
        myInfiniteScroll = new(
            gap: 0, () => new Column(Gap.None), (holder, step) => holder.Refill(new Vexo_BoosterFeastCard(ui, boosterHarvestEvent, step)))
        {
            Padding = new(0, Gap.Large, 0, Gap.Medium),
            FillsWidth = true,
            FillsHeight = true,
        };

        Content.Padding = 0;
        Content.Spacing = 0;
        Content.Put(new Row(Gap.Small, bar, new CountdownChip(ui, () => boosterHarvestEvent.EndsAt, ChipLook.Dark))
        {
            Ground = ui.Art["season/BandBlue"],
            Size = new(Stage.Width, 226),
            Padding = new(0, 60, 0, 26),
        }, myInfiniteScroll);
        Page.Ribbon!.Y = Page.Head.Height + 30;
        ui.Follow(this, CopyMainTabData);
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        Clock.After(0.05, GotoCurrentStep, Life);
    }

    /// <summary>Shows the same as the bar on the home screen.</summary>
    private void CopyMainTabData()
    {
        bar.Show(boosterHarvestEvent.ShownStep, boosterHarvestEvent.CurrentCollectedAmount);
        if (currentStepIndex != boosterHarvestEvent.CurrentCompletedSteps)
        {
            // Setting the items fills the rows again, so that they show which steps are complete.
            var rowCount = boosterHarvestEvent.Steps.Count + 1; // The grand prize has a row of its own.
            myInfiniteScroll.Items = [.. Enumerable.Range(0, rowCount).Reverse()];
        }

        currentStepIndex = boosterHarvestEvent.CurrentCompletedSteps;
    }

    private void ClickedMoreInfoBtn() =>
        Ui.Open(new Vexo_CollectionEvent_HintPanel(Ui, boosterHarvestEvent.currentCollectionStep.targetType));

    // Steps are usually paid when the player comes home. If one is still unpaid on this page, a press pays it.
    private void Claim()
    {
        if (boosterHarvestEvent.ClaimRewards() is not { } claim) return;
        var withheld = Ui.ItemMover.KeepOffCounters(claim.GrandPrize?.Rewards ?? [], Life);
        Ui.Open(new FeastRewardShow(Ui, claim.Reward.Rewards, from: Reward)).Closed += () => CheckForGrandPrize(claim, withheld);
    }

    private void CheckForGrandPrize(LadderClaim claim, IDisposable withheld)
    {
        if (!IsOpen) return;
        if (claim.GrandPrize is { } prize) OpenGrandPrizePanel(prize, withheld);
        else Clock.After(0.1, OncollectAnimationOver, Life);
    }

    private void OncollectAnimationOver()
    {
        if (IsOpen) GotoCurrentStep();
    }

    private void GotoCurrentStep()
    {
        // The list runs from the grand prize down to the first step.
        var row = boosterHarvestEvent.Steps.Count - boosterHarvestEvent.CurrentCompletedSteps;
        var list = myInfiniteScroll;
        var top = list.TopOf(row) - (list.Height - Vexo_BoosterFeastCard.RowHeight) / 2;
        list.ScrollTo(Math.Clamp(top, 0, list.End), 0.5);
    }

    private void OpenGrandPrizePanel(Granted prize, IDisposable withheld) =>
        Ui.Open(new FeastGrandPrizePanel(Ui, prize, withheld, OncollectAnimationOver));
}
