using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>All steps of the feast, with the grand prize at the top.</summary>
public sealed class Vexo_BoosterFeastController : FullPage
{
    public LongList<Column, int> Cards { get; }

    /// <summary>That of the current step, at the end of the bar.</summary>
    public Button Reward => bar.Reward!;

    private readonly Vexo_BoosterFeastEvent feast;
    private readonly LadderBar bar;
    private int currentStepIndex = -1;

    public Vexo_BoosterFeastController(Ui ui, Vexo_BoosterFeastEvent feast)
        : base(ui, ui.Texts["Event/BoosterFeast"], Theme.Purple, "season/HeaderBoosterFeast")
    {
        (this.feast, Name) = (feast, "BoosterFeast");
        Page.SetBackdrop("season/BackdropBoosterFeast");
        Page.Head.Height -= 26;
        AddHelp(() => ui.Open(new Vexo_CollectionEvent_HintPanel(ui, feast.currentCollectionStep.targetType)));
        bar = new(ui, 760);
        bar.ClaimPressed += Claim;
        Cards = new(0, () => new(0), (holder, step) => holder.Refill(new Vexo_BoosterFeastCard(ui, feast, step)))
        {
            Padding = new(0, Gap.Large, 0, Gap.Medium),
            FillsWidth = true,
            FillsHeight = true,
        };
        (Content.Padding, Content.Spacing) = (0, 0);
        Content.Put(new Row(Gap.Small, bar, new CountdownChip(ui, () => feast.EndsAt, ChipLook.Dark))
        {
            Ground = ui.Art["season/BandBlue"],
            Size = new(Stage.Width, 226),
            Padding = new(0, 60, 0, 26),
        }, Cards);
        Page.Ribbon!.Y = Page.Head.Height + 30;
        ui.Follow(this, CopyMainTabData);
    }

    protected override void ComeIn()
    {
        base.ComeIn();
        Clock.After(0.05, GotoCurrentStep, Life);
    }

    /// <summary>The page shows what the bar on the home screen shows.</summary>
    private void CopyMainTabData()
    {
        bar.Show(feast.Current ?? feast.Steps[^1], feast.Current is null ? int.MaxValue : feast.Progress);
        if (currentStepIndex != feast.Reached) Cards.Items = [.. Enumerable.Range(0, feast.Steps.Count + 1).Reverse()];
        currentStepIndex = feast.Reached;
    }

    // Steps pay on coming home. One that is still filled here was passed over then, and pays at a press.
    private void Claim()
    {
        if (feast.ClaimStep() is not { } claim) return;
        var withheld = Ui.ItemMover.KeepOffCounters(claim.GrandPrize?.Rewards ?? [], Life);
        Ui.Open(new FeastRewardShow(Ui, claim.Reward.Rewards, Reward)).Closed += () => CheckForGrandPrize(claim, withheld);
    }

    private void CheckForGrandPrize(LadderClaim claim, IDisposable withheld)
    {
        if (!IsOpen) return;
        if (claim.GrandPrize is { } prize) Ui.Open(new FeastGrandPrizePanel(Ui, prize, withheld, OncollectAnimationOver));
        else Clock.After(0.1, OncollectAnimationOver, Life);
    }

    private void OncollectAnimationOver()
    {
        if (IsOpen) GotoCurrentStep();
    }

    private void GotoCurrentStep() => Cards.ScrollTo(
        Math.Clamp(Cards.TopOf(feast.Steps.Count - feast.Reached) - (Cards.Height - Vexo_BoosterFeastCard.Pitch) / 2, 0, Cards.End), 0.5);
}
