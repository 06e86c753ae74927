/*
 * Shows the daily bonus streak and lets the player collect the due reward from a scrolling track.
 * The state of the streak lives in the controller: the constructor and each Changed event rebuild
 * the day list and the top boxes from it. Cell creates the cell of a day whenever a row is filled,
 * so cells are replaced over time and are looked up through Cells. A press on a claim button goes
 * to the controller, and the animations play only if it grants something.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>The panel of the streak: the best streak, the countdown and the next milestone, above a track that climbs from day 1.</summary>
public sealed partial class DailyBonusPanel : Dialog
{
    private const float InnerWidth = 880;
    private const float TrackHeight = 1080;

    /// <summary>The visible days, from the last to the first.</summary>
    public IReadOnlyList<Vexo_DailyRewardCell> Cells =>
        [.. verticalScrollList.Shown.SelectMany(shown => shown.Row.Children.OfType<Vexo_DailyRewardCell>())];

    /// <summary>Null if no reward can be collected, or if the day of that reward is scrolled out of view.</summary>
    public Button? currentActiveClaimBtn => Cells.Select(cell => cell.ClaimBtn).FirstOrDefault(button => button is not null);

    private readonly Vexo_DailyBonusRewardController bonus;
    private readonly Row topPanel;
    private readonly Vexo_VerticleRecyclableScrollView<Column, int> verticalScrollList;

    public DailyBonusPanel(Ui ui, Vexo_DailyBonusRewardController bonus)
        : base(ui, ui.Texts["Daily Bonus"], Theme.Teal with { Frame = Theme.Orange.Framed.Frame }, width: InnerWidth + 100)
    {
        // Cell reads this field, so it must be set before ShowDays fills the list.
        this.bonus = bonus;
        Name = "DailyBonus";
        IsIntertialPlayOnClosePopup = true;
        SetFigure("shop/DailyBonusHeader", 800, hiddenHeight: 10);
        Content.Spacing = Gap.Small;
        // The 50 on the left and right use up the 100 that the dialog is wider than InnerWidth.
        Content.Padding = new(50, 108, 50, 56);
        topPanel = new(Gap.Small) { Width = InnerWidth };
        // Rows are reused while scrolling. Each refill puts a new cell for the given day into the
        // holder, so a reference to a cell shouldn't be kept.
        verticalScrollList = new(InnerWidth, TrackHeight - Gap.Small, gap: 0, () => new(0), (holder, day) => holder.Refill(Cell(day)));
        Content.Put(topPanel, new Column(0, verticalScrollList) { Ground = ui.Art["ui/PanelInset"], Size = new(InnerWidth, TrackHeight) });
        ShowDays();
        MoveToIndex();
        // Tied to the panel's Life, so that a closed panel is no longer updated.
        bonus.Changed.Listen(() =>
        {
            ShowDays();
            // The track jumps only when a reward is due. After a collection it stays put, so the
            // player can watch the collected day.
            if (bonus.CanCollectReward) MoveToIndex();
        }, Life);
    }

    /// <summary>Brings the current day into the middle.</summary>
    public void MoveToIndex() => verticalScrollList.JumpTo(Math.Max(0, bonus.GetItemCount() - bonus.DayOnTrack));

    protected override void OnTryClose()
    {
        // While the cross is hidden, the player can't close the panel.
        if (Cross!.IsVisible) base.OnTryClose();
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        foreach (var cell in Cells) cell.PlayAnimation(delay: 0.2);
    }

    private Vexo_DailyRewardCell Cell(int day)
    {
        var cell = new Vexo_DailyRewardCell(Ui, bonus, day, InnerWidth);
        // Only a cell with a claim button is wired up; for the others ClaimBtn is null and nothing
        // is added.
        cell.ClaimBtn?.Pressed += () => ClickedOnClaimBtn(day);
        return cell;
    }

    private void ClickedOnClaimBtn(int day)
    {
        var granted = bonus.CollectedTodayReward(day);
        // A refused claim plays no animation.
        if (granted is null) return;
        // The cell is looked up by its day because it may have been replaced, or scrolled out of
        // view. In the latter case only the chest animation plays.
        Cells.FirstOrDefault(cell => cell.MycardIndex == day)?.PlayItemCollected();
        Ui.Rewards.PlayRewardChestAnimation(granted, header: Texts["Daily Reward!"], isVisibleWatchAd: true);
    }

    private void ShowDays()
    {
        // The last day comes first, which puts day 1 at the bottom. A day's index is therefore the
        // item count minus the day: of 30 days, day 30 has index 0 and day 1 has index 29.
        // MoveToIndex relies on this order.
        verticalScrollList.Items = [.. Enumerable.Range(1, bonus.GetItemCount()).Reverse()];
        SetTopPanelData();
    }

    private void SetTopPanelData()
    {
        // The milestone follows from the claimed days, so this box has to be rebuilt after a
        // collection.
        var milestone = bonus.GetNextMileStoneForStep(bonus.GetMyClaimedIndex());
        var myMileStoneRewardData = bonus.RewardsOf(milestone);
        var mileStoneChestInfoBtnRect = new Button(Ui.Art["shop/Info"]) { Name = "Milestone", Size = new(80) };
        mileStoneChestInfoBtnRect.Pressed += ClickedOnMoreInfoForMileStone;
        var bestStreakDayText = Ui.Text($"{bonus.GetMyBestStreak()}", TypeSize.Title);
        // The chip gets a function instead of a fixed time, so it can read the current NextAt.
        // Null counts as a countdown that isn't running.
        var timeRemaningTxt = new CountdownChip(Ui, () => bonus.NextAt ?? EndTime.NotRunning, ChipLook.Dark)
        {
            EndWords = Texts["Time/Now"],
            Scale = 0.9f,
        };
        var mileStoneRewardImage = Vexo_DailyRewardCell.PictureOf(Ui, myMileStoneRewardData, 112);
        // A milestone with several rewards gets an info button that lists them, while a single
        // reward has its amount written out.
        topPanel.Refill(
            Box(Texts["DailyBonus/Best"], Ui.Picture("shop/StreakFlame", 96), bestStreakDayText),
            Box(Texts["DailyBonus/Next"], timeRemaningTxt),
            Box(
                Texts["Gift/Day", milestone],
                mileStoneRewardImage,
                myMileStoneRewardData.Count > 1 ? mileStoneChestInfoBtnRect
                    : Ui.Heading(RewardCell.InMinutes(Ui.Texts, myMileStoneRewardData[0]), TypeSize.Body)));

        void ClickedOnMoreInfoForMileStone() => Ui.Rewards.OnShowPopUpInformation(myMileStoneRewardData, mileStoneChestInfoBtnRect);
    }

    private Column Box(Words caption, params IEnumerable<Node> things) =>
        new(0, Ui.Caption(caption, TypeSize.Small), new Row(Gap.Tiny, things) { Height = 112 })
        {
            // Three boxes and the two gaps between them add up to InnerWidth.
            Ground = Ui.Art["ui/PanelInset"],
            Size = new((InnerWidth - 2 * Gap.Small) / 3, 186),
        };
}
