/*
 * Shows the play-time event as a page: the header holds the egg timer, the best time and the next
 * milestone, and the list holds one cell for each step. UpdateTopBarInfo follows the timer and
 * rewrites the header, while the timer's signals drive the egg and the sounds. The cells follow
 * the same timer by themselves, so the page never passes progress on to them. On opening, the list
 * jumps to the current step and the cards slide in.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>The egg timer and the next milestone, and below them the ladder, with its highest step at the top.</summary>
public sealed class Vexo_PlayTimeRewardController : FullPage
{
    private const float mileStoneImageNormalSize = 175;
    private const float mileStoneImageChestSize = 200;

    public Vexo_VerticleRecyclableScrollView<Column, int> verticalScrollList { get; }

    public ProgressBar fillImage { get; }

    /// <summary>
    /// Covers only the rows on show, and scrolling changes which cells these are, so ask again
    /// instead of keeping the result.
    /// </summary>
    public IEnumerable<Vexo_PlayTimeRewardCell> spawnedCards =>
        verticalScrollList.Shown.SelectMany(row => row.Row.Children).OfType<Vexo_PlayTimeRewardCell>();

    /// <summary>The index of the row with the last reached step, or with step 1. The highest step is in row 0.</summary>
    private int CurrentRow => timer.GetTotalSteps - Math.Max(1, timer.GetUserCurrentStep);

    private readonly Vexo_PlayTimeRewardTimer timer;

    public Vexo_PlayTimeRewardController(Ui ui, Vexo_PlayTimeRewardTimer timer)
        : base(ui, ui.Texts["Event/PlayTime"], Theme.Teal, "minigames/PlayTimeHeader")
    {
        this.timer = timer;
        Page.Head.Height = 566;
        var egg = Page.Head.Add(new Sprite(ui.Art["minigames/EggTimer"]) { Pivot = new(0.5f, 0.96f), Place = new(540, 514) });
        var bestStreakCountText = ui.Text("", 40, Align.Left);
        var comeBackTimerText = ui.Text("", 40, Align.Left);

        var plate = new Panel(ui.Art["ui/PanelInset"]) { Size = new(596, 206) };
        var caption = plate.Put(ui.Caption(Texts["PlayTime/Milestone"], 34, Align.Left), 210, 54);
        caption.SingleLineWidth = 360;
        fillImage = plate.Put(new ProgressBar(ui.Stage, 390, ProgressFill.Gold), 220, 142);
        var mileStoneImageHolder = plate.Put(new Row(Gap.None), 492, 100);

        // A row is reused for other steps, so it gets a new cell each time. That cell starts
        // without a look and takes on the state of its step with no effects.
        verticalScrollList = new(Gap.None, () => new(Gap.None), (row, step) => row.Refill(new Vexo_PlayTimeRewardCell(ui, timer, step)));
        var facts = new Column(
            10, Fact("ui/Trophy", "PlayTime/Best", bestStreakCountText), Fact("ui/Timer", "PlayTime/NextIn", comeBackTimerText));
        Content.Put(
            new Row(Gap.Small, facts, plate),
            ui.Caption(Texts["PlayTime/Rules"], TypeSize.Small),
            ui.Well(Theme.Teal with { Well = "minigames/WellPlayTime" }, verticalScrollList));
        // Reversed to match CurrentRow: with 10 steps and step 4 reached, the row is 10 - 4 = 6,
        // and the item at index 6 of 10, 9, 8 and so on is 4.
        verticalScrollList.Items = [.. Enumerable.Range(1, timer.GetTotalSteps).Reverse()];
        verticalScrollList.JumpTo(CurrentRow);

        TargetAndReward? mileStonInfo = null;
        ui.Follow(this, UpdateTopBarInfo);
        // The timer outlives the page, so the listeners are tied to the page's Life. Otherwise a
        // closed page would go on playing sounds.
        timer.OnTimerTick.Listen(OnTimeUpdate, Life);
        timer.OnAllTargetReach.Listen(() => Stage.Sound("WinningJingle"), Life);
        timer.OnTimerCompleted.Listen(_ => OnStepCompleted(), Life);

        void OnTimeUpdate(int secondsLeft)
        {
            // Even and odd seconds tilt the egg to opposite sides, which makes it tick. At 0 it
            // gets no further tilt.
            if (secondsLeft > 0) egg.RotateTo(secondsLeft % 2 == 0 ? 3 : -3, 0.3, AutoEase.BackOut);
        }

        void OnStepCompleted()
        {
            Stage.Sound("EggRing");
            // Leaps to the place given in the constructor, so the egg lands where it stood.
            egg.Begin().JumpTo(540, 514, 60, 0.4).Wobble(9, 0.05).Squash();
        }

        void UpdateTopBarInfo()
        {
            bestStreakCountText.Words = Texts["Time/Min", timer.Best];
            comeBackTimerText.Words = TimeToNextStep(ui, timer);
            var coming = timer.myTargetAndRewardData.MilestoneAfter(timer.GetUserCurrentStep);
            // The prize is rebuilt only when the milestone changes, not on each update. The first
            // update always fills it, as the stored value is still null.
            if (coming != mileStonInfo)
            {
                mileStonInfo = coming;
                mileStoneImageHolder.Refill(PrizeOf(coming.Reward));
            }

            // Capped at the goal, so the bar cannot overflow: 52 minutes played towards a goal of
            // 45 show as 45/45.
            var currentMin = Math.Min(timer.GetTotalMinutesPlayed, coming.TargetAmount);
            fillImage.Value = (float)currentMin / coming.TargetAmount;
            fillImage.Words = Texts["PlayTime/Played", ("played", currentMin), ("goal", coming.TargetAmount)];
        }
    }

    /// <summary>
    /// Also serves as the caption of the event's button, so that button and page show the same
    /// time.
    /// </summary>
    public static Words TimeToNextStep(Ui ui, Vexo_PlayTimeRewardTimer timer) =>
        timer.isAllTargetReached ? ui.Texts["PlayTime/End"] : ui.TimeLeft(TimeSpan.FromSeconds(timer.remaningSeconds));

    protected override void InAnimation()
    {
        base.InAnimation();
        PlayPanelOpenAnimation();
    }

    private Node PrizeOf(RewardList rewards)
    {
        var nextMileStoneRewardImage =
            Ui.Prize(rewards, rewards.Count > 1 ? mileStoneImageChestSize : mileStoneImageNormalSize, RewardChestType.GOLD);
        // The mark tells the player that this prize holds more than one reward.
        if (rewards.Count > 1) nextMileStoneRewardImage.Put(Ui.Picture("shop/Info", 58), 166, 166);
        return nextMileStoneRewardImage;
    }

    private Panel Fact(string icon, string name, Label value)
    {
        var fact = new Panel(Ui.Art["ui/PanelInset"]) { Size = new(404, 98) };
        fact.Put(Ui.Picture(icon, 80), 58, 49);
        var caption = fact.Put(Ui.Caption(Texts[name], 27, Align.Left), 252, 28);
        caption.SingleLineWidth = 280;
        fact.Put(value, 252, 65);
        value.SingleLineWidth = 280;
        return fact;
    }

    private void PlayPanelOpenAnimation()
    {
        // The jump decides which rows are on show and must come before spawnedCards is read. The
        // cards then slide in from the lowest step upwards, 0.1 seconds apart.
        verticalScrollList.JumpTo(CurrentRow);
        foreach (var (i, cell) in spawnedCards.OrderBy(cell => cell.Step).Index()) cell.PlayAnimation(0.1 * i);
    }
}
