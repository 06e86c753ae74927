using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>All steps of the feast, with the grand prize at the top.</summary>
public sealed class Vexo_BoosterFeastController : FullPage
{
    public LongList<Column, int> Cards { get; }

    private readonly Vexo_BoosterFeastEvent feast;

    public Vexo_BoosterFeastController(Ui ui, Vexo_BoosterFeastEvent feast)
        : base(ui, ui.Texts["Event/BoosterFeast"], Theme.Purple, "season/HeaderBoosterFeast")
    {
        (this.feast, Name) = (feast, "BoosterFeast");
        Page.SetBackdrop("season/BackdropBoosterFeast");
        Page.Head.Height -= 26;
        AddHelp(() => ui.Open(new Vexo_CollectionEvent_HintPanel(ui, feast.currentCollectionStep.targetType)));
        var bar = new LadderBar(ui, 760);
        bar.ClaimPressed += Close;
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
        var shown = -1;
        ui.Follow(this, () =>
        {
            bar.Show(feast.Current ?? feast.Steps[^1], feast.Current is null ? int.MaxValue : feast.Progress);
            if (shown != feast.Reached) Cards.Items = [.. Enumerable.Range(0, feast.Steps.Count + 1).Reverse()];
            shown = feast.Reached;
        });
    }

    protected override void ComeIn()
    {
        base.ComeIn();
        Clock.After(0.05, GotoCurrentStep, Life);
    }

    private void GotoCurrentStep() => Cards.ScrollTo(
        Math.Clamp(Cards.TopOf(feast.Steps.Count - feast.Reached) - (Cards.Height - Vexo_BoosterFeastCard.Pitch) / 2, 0, Cards.End), 0.5);
}
