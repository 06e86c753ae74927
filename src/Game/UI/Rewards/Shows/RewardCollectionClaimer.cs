using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>All that the player has gathered over some time, popping in one after another.</summary>
public sealed class RewardCollectionClaimer : RewardShow
{
    public IReadOnlyList<RewardCell> Cells { get; }

    public Button ContinueButton { get; }

    private readonly Node[] parts;

    internal RewardCollectionClaimer(Ui ui, RewardList rewards, Words header) : base(ui, [], ItemMover.Middle)
    {
        var perRow = rewards.Count <= 9 ? 3 : (int)Math.Ceiling(Math.Sqrt(rewards.Count));
        var grid = Scenery.Add(new RewardGrid(ui, rewards, 780f / perRow, perRow) { Place = ItemMover.Middle });
        Cells = grid.Cells;
        foreach (var cell in Cells)
            cell.Amount.Words =
                ui.Texts[cell.Reward.SelectRewardType.IsMinutes() ? "Rewards/MoreMinutes" : "Rewards/More", cell.Reward.Amount];
        ContinueButton = AddHint(ui.Texts["Rewards/TapToContinue"]);
        parts = [AddTitle(header), .. Cells, ContinueButton];
        foreach (var part in parts) part.Scale = 0;
    }

    protected override IEnumerable<Wait> Come()
    {
        Stage.Sound("UiDailyRewardShow");
        yield return Wait.Seconds(0.3);
        Celebrate();
        foreach (var part in parts)
        {
            if (part is RewardCell) Stage.Sound("PowerTrail");
            part.Grow(1.1f, 0.4).FadeIn(0.2).Then().Shrink(1, 0.4);
            yield return Wait.Seconds(0.3);
        }
    }

    protected override void Arrived()
    {
        foreach (var part in parts) Appear(part);
    }

    protected override void GoOn() => Leave([], _ => [Wait.Seconds(0.4)]);
}
