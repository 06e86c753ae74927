/*
 * Draws one step of the ladder and lets the player claim it. The cell keeps no progress of its
 * own: it derives a look from the shared timer, and UpdateData turns that look into pictures and
 * visibility. A claim goes to the timer first, and the cell holds its old look until the chest
 * animation is over, so that the stamp comes down in view. The golden rail is worked out for each
 * cell alone, yet must join up with the cells above and below.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>One step: its egg on the rail, and beside it its reward.</summary>
public sealed class Vexo_PlayTimeRewardCell : Node
{
    /// <summary>
    /// The order matters, since looks are compared: from Ready on, the step is reached. The names
    /// matter too, as they become part of the picture names for card and egg.
    /// </summary>
    private enum Look
    {
        Ahead,
        Next,
        Ready,
        Claimed,
    }

    /// <summary>More rewards than this are shown as a chest.</summary>
    private const int showChestRewardCount = 2;

    /// <summary>More rewards than this are listed when the player presses them. Up to this number, a press shows a message.</summary>
    private const int MaxUnlistedRewards = 3;

    private const string myFutureMessage = "PlayTime/Ahead";
    private const string myNextMessage = "PlayTime/Next";
    private const string myPreviousNotCollectedMessage = "PlayTime/Ready";
    private const string myPreviousMessage = "PlayTime/Claimed";

    private const float RailX = 98;

    /// <summary>The length of rail that is visible above and below the egg.</summary>
    private const float StubLength = 34;

    public int Step { get; }

    public TextButton claimBtn { get; }

    /// <summary>
    /// Steps count from 1 and the goals from 0, so Step must lie between 1 and the number of goals.
    /// </summary>
    private TargetAndReward myCellData => timer.myTargetAndRewardData.Goals[Step - 1];

    private Look CurrentLook
    {
        get
        {
            // Claimed is tested first, because a claimed step that is reached would otherwise
            // count as Ready. With step 3 reached and steps 1 and 2 claimed, step 3 is Ready, step
            // 4 Next and step 5 Ahead.
            if (timer.IsRewardIsClaimed(Step)) return Look.Claimed;
            if (Step <= timer.GetUserCurrentStep) return Look.Ready;
            return Step == timer.GetUserCurrentStep + 1 ? Look.Next : Look.Ahead;
        }
    }

    private readonly Ui ui;
    private readonly Vexo_PlayTimeRewardTimer timer;
    private readonly Sprite egg;
    private readonly Sprite glow;
    private readonly Sprite claimedStamp;
    private readonly Panel card;
    private readonly Node currentFillBar;
    private readonly Node locked;
    private readonly ColorChangeScript rewardHolder;
    /// <summary>
    /// The look now drawn, or null before the first update.
    /// </summary>
    private Look? cardStatus;
    /// <summary>
    /// True from a successful claim until the chest animation ends.
    /// </summary>
    private bool clickedClaim;

    public Vexo_PlayTimeRewardCell(Ui ui, Vexo_PlayTimeRewardTimer timer, int step)
    {
        this.ui = ui;
        this.timer = timer;
        Step = step;
        Size = new(1010, 210);
        Clock = ui.Stage.Clocks.Real;

        glow = this.Put(ui.Picture("effects/Glow", 250), RailX, 105);
        RailOf("season/RailEmpty").Height = Height;
        currentFillBar = RailOf("season/RailGold");
        egg = this.Put(ui.Picture("minigames/EggAhead"), RailX, 105);
        var stepTargetAmountText = ui.Text($"{myCellData.TargetAmount}", 52);
        egg.Put(stepTargetAmountText, 80, 88);
        egg.Put(ui.Text(ui.Texts["Min"], 28), 80, 130);

        card = this.Put(new Panel(ui.Art["minigames/PlayTimeCellAhead"]) { Size = new(830, 200) }, 595, 105);
        var area = card.Put(new BareButton(ui.Art) { Name = "Reward", Size = new(780, 170) }, 425, 96);
        area.Pressed += ClickedOnCellRewardImage;
        rewardHolder = card.Put(new ColorChangeScript { Size = new(420, 190) }, 260, 96);
        if (myCellData.Reward.Count > showChestRewardCount)
            rewardHolder.Put(new Sprite(ui.Art.GetChestSpirte(RewardChestType.SILVER)) { Size = new(156) }, 104, 95);
        else
        {
            // At most two rewards get here, at 100 and 300, which fits the holder's width of 420.
            foreach (var (i, reward) in myCellData.Reward.Index())
                rewardHolder.Put(new RewardCell(ui, reward, 146).Heaped(), 100 + 200 * i, 95);
        }

        var minutes = ui.Caption(ui.Texts["Time/Min", myCellData.TargetAmount], 36);
        locked = card.Put(new Row(Gap.Small, ui.Picture("ui/Lock", 52), minutes)
        {
            Fill = Colour.Of("#fbe6c8"),
            Border = Colour.Of("#e6bd86"),
            Corner = 80,
            Padding = new(22, 14),
        }, 656, 96);
        // The lock, this button and the stamp share one place on the card, and UpdateData shows
        // exactly one of them.
        claimBtn = card.Put(ui.Button(ui.Texts["Rewards/Claim"], OnClaimButtonClicked, Tint.Green, 270), 656, 98);
        claimedStamp = card.Put(ui.Picture("minigames/PlayTimeStamp", 156), 656, 96);
        // Comes last, since UpdateData writes to the nodes made above.
        ui.Follow(this, UpdateData);
    }

    /// <summary>
    /// The card leaves its place at once and waits out the delay off the page, while egg and rail
    /// stay. The target is a fixed 595, as in the constructor, so the card ends in the right place
    /// from wherever it starts.
    /// </summary>
    public void PlayAnimation(double delay)
    {
        ReadyCellForAnimation();
        card.Begin().Wait(delay).MoveTo(595, card.Y, 0.4, AutoEase.CubeOut);
    }

    /// <summary>
    /// Returns a window that stands on the cell's bottom edge and cuts off what overflows, so
    /// setting its height reveals the rail from below. The picture hangs on the window's bottom,
    /// not its top, and therefore stays still as the window grows.
    /// </summary>
    private Node RailOf(string picture)
    {
        var rail = this.Put(new Node { Width = 44, Pivot = new(0.5f, 1), HidesOverflow = true }, RailX, Height);
        rail.Add(new Panel(ui.Art[picture]) { Size = new(44, Height + 80), Anchor = new(0.5f, 1), Y = -Height / 2 });
        return rail;
    }

    /// <summary>Returns the height of the golden rail in this cell, which grows from the bottom.</summary>
    private float GetFilledHeight()
    {
        if (timer.isAllTargetReached) return Height;
        // The rail between two eggs is the upper stub of one cell and the lower stub of the next. Each fills in half a step.
        var stepsBeyondEgg = timer.GetUserCurrentStep + timer.GetFillAmount - Step;
        if (stepsBeyondEgg >= 0)
        {
            // With step 2 reached and a quarter of the next step done, cell 2 is 0.25 beyond its
            // egg: the stub is 34 * 0.5 = 17 and the height 210 - 34 + 17 = 193. From half a step
            // on, the cell is full.
            var upperStub = StubLength * Math.Min(1, 2 * stepsBeyondEgg);
            return Height - StubLength + upperStub;
        }
        // There is no egg before the first one, so its lower stub fills during the whole step.
        var stubsPerStep = Step == 1 ? 1 : 2;
        // At three quarters of that step, cell 3 is at -0.25 and fills 34 * (1 - 0.5) = 17. Before
        // the halfway point the result would be negative, and Max keeps it at 0.
        return StubLength * Math.Max(0, 1 + stepsBeyondEgg * stubsPerStep);
    }

    private void UpdateData()
    {
        currentFillBar.Height = GetFilledHeight();
        var look = CurrentLook;
        // The rail above is updated in any case, but the rest changes only with a new look, or the
        // effects below would start again on each update.
        if (clickedClaim || cardStatus == look) return;

        var before = cardStatus;
        cardStatus = look;
        card.Picture = ui.Art[$"minigames/PlayTimeCell{look}"];
        egg.Picture = ui.Art[look >= Look.Ready ? "minigames/EggReached" : $"minigames/Egg{look}"];
        glow.IsVisible = look == Look.Next;
        locked.IsVisible = look < Look.Ready;
        var showClaimBtn = look == Look.Ready;
        var isCollectedReward = look == Look.Claimed;
        claimBtn.IsVisible = showClaimBtn;
        claimedStamp.IsVisible = isCollectedReward;
        rewardHolder.Saturation = isCollectedReward ? 0 : 1;
        // The first update only sets the look. A cell that is built for a step already reached or
        // claimed must not play the effects.
        if (before is null) return;

        if (showClaimBtn)
        {
            egg.Begin().Wobble(14);
            claimBtn.Pop(0.2);
        }
        else if (isCollectedReward)
        {
            claimedStamp.Scale = 2.4f;
            claimedStamp.Opacity = 0;
            claimedStamp.Shrink(1, 0.2, AutoEase.QuadIn).FadeIn(0.1).Then(() => ui.Stage.Sound("EggStamp")).Squash();
        }
    }

    private void OnClaimButtonClicked()
    {
        var granted = timer.ClaimedReward(Step);
        // Null means that nothing was granted, so the cell stays as it is.
        if (granted is null) return;
        clickedClaim = true;
        ui.Rewards.PlayRewardChestAnimation(granted, () => clickedClaim = false, ui.Texts["PlayTime/Reward"], isVisibleWatchAd: true);
    }

    private void ClickedOnCellRewardImage()
    {
        if (myCellData.Reward.Count > MaxUnlistedRewards) ui.Rewards.OnShowPopUpInformation(myCellData.Reward, rewardHolder);
        else ui.Bubble.ShowMessageAt(Message(), rewardHolder);

        Words Message() => CurrentLook switch
        {
            Look.Ahead => ui.Texts[myFutureMessage, myCellData.TargetAmount],
            Look.Next => ui.Texts[myNextMessage, ("time", GetStringForTimer(timer.remaningSeconds))],
            Look.Ready => ui.Texts[myPreviousNotCollectedMessage],
            _ => ui.Texts[myPreviousMessage],
        };
    }

    /// <summary>
    /// Names only the largest unit and drops the rest: 3599 seconds become 59 minutes, and 90
    /// seconds become one minute. The last case is reached below a minute, where the plain seconds
    /// are right.
    /// </summary>
    private Words GetStringForTimer(int seconds) => TimeSpan.FromSeconds(seconds) switch
    {
        { Days: > 0 and var days } => Counted(days, "PlayTime/InADay", "PlayTime/InDays"),
        { Hours: > 0 and var hours } => Counted(hours, "PlayTime/InAnHour", "PlayTime/InHours"),
        { Minutes: > 0 and var minutes } => Counted(minutes, "PlayTime/InAMinute", "PlayTime/InMinutes"),
        _ => Counted(seconds, "PlayTime/InASecond", "PlayTime/InSeconds"),
    };

    private Words Counted(int number, string one, string many) => number == 1 ? ui.Texts[one] : ui.Texts[many, number];

    /// <summary>Moves the card off the page, from where it slides in.</summary>
    private void ReadyCellForAnimation() => card.X += 900;
}
