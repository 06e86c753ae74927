/*
 * Shows the feast's current step as a bar inside a button, with a countdown below it, and pays
 * filled steps in one coroutine. RefreshBarData draws the progress at rest, and StartCollection,
 * also reached by the bar's claim press, runs Collect. For each filled step, Collect fills the
 * bar, lets the reward leap out, claims it, shows the chest, and brings in the next reward or the
 * grand prize. Meanwhile isAnimationPlaying keeps refreshes from overwriting the animated bar and
 * a second payout from starting.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The feast's bar on the home screen. It pays the filled steps, one after the other.</summary>
public sealed class Vexo_CollectionEventProgress : Node
{
    public const string ButtonName = "Booster feast";

    public static readonly (string Appears, string Lands) FlightSounds = ("HammerSpkMainScreen", "PowerGoInButton");

    private const float PlateHeight = 128;
    private const float BarScale = 0.92f;
    private const double LeapSeconds = 0.35;

    public bool isAnimationPlaying { get; private set; }

    /// <summary>The place where sweets land.</summary>
    public Node? Icon => bar.Icon;

    private readonly Ui ui;
    private readonly Vexo_BoosterFeastEvent currentCollectionEvent;
    private readonly LadderBar bar;

    public Vexo_CollectionEventProgress(Ui ui, Vexo_BoosterFeastEvent currentCollectionEvent, Vexo_MyEventsInitializer shown, float width)
    {
        this.ui = ui;
        this.currentCollectionEvent = currentCollectionEvent;
        Size = new(width, PlateHeight + 56);
        Clock = ui.Stage.Clocks.Real;

        var allHolder =
            Add(new Button(ui.Art["ui/ButtonBlue"]) { Name = ButtonName, Size = new(width, PlateHeight), Anchor = new(0.5f, 0) });
        allHolder.Y = PlateHeight / 2 + 8;
        allHolder.Pressed += OnTabClick;
        // The width is divided by the scale so that the drawn bar keeps a margin of 24 in total: a
        // button of 484 gives a bar of 500, drawn 460 wide.
        bar = allHolder.Content.Add(new LadderBar(ui, (width - 24) / BarScale) { Scale = BarScale });
        bar.ClaimPressed += () => StartCollection(onAnimationEndEvent: null);

        var collectionTimer = Add(new CountdownChip(ui, () => currentCollectionEvent.EndsAt, ChipLook.Dark));
        collectionTimer.Anchor = new(0.5f, 1);
        collectionTimer.Y = -32;
        collectionTimer.Scale = 0.86f;
        collectionTimer.Ended += currentCollectionEvent.Events.CheckForTodayEvents;
        ui.Follow(this, RefreshBarData);

        void OnTabClick() => ui.Game.Calendar.CheckForTimeMismatchAndOpenPopUpIfMismatch(() => shown.UnlockedBtnClick());
    }

    public void RefreshBarData()
    {
        // Only landed points are shown: with 12 stored and 5 still flying, the event counts 17 and
        // the bar shows 12.
        if (!isAnimationPlaying) SetBarData(currentCollectionEvent.GetCollectionInfo().amountHave);
    }

    /// <summary>Pays the filled steps, one after the other.</summary>
    /// <param name="onAnimationEndEvent">Called when everything is paid, or at once if the bar is already paying.</param>
    public void StartCollection(Action? onAnimationEndEvent)
    {
        if (isAnimationPlaying) onAnimationEndEvent?.Invoke();
        else Clock.Run(Collect(onAnimationEndEvent), Life);
    }

    private void SetBarData(int amount) => bar.Show(currentCollectionEvent.ShownStep, amount);

    private IEnumerable<Wait> Collect(Action? done)
    {
        isAnimationPlaying = true;
        // The step is captured before the claim moves the event on, since its picture is compared
        // with the next one's below.
        while (currentCollectionEvent is { IsClaimReady: true, Current: { } step })
        {
            using (ui.Block("the feast's bar fills", Life))
            {
                // Unlike a refresh, this includes the points that are still flying, because the
                // event counts them towards the goal.
                SetBarData(currentCollectionEvent.CurrentCollectedAmount);
                yield return Wait.Seconds(LadderBar.fillDuration);
                PlayBarFillEndPs();
                bar.Reward!.IsVisible = false;
                yield return WaitForAction(then => PlayRewardCollectAnimation(step, then));
                // The bar keeps its reward if the claim below fails.
                bar.Reward.IsVisible = true;
            }

            // A failed claim leaves the loop but not the method, so the flag is still cleared and
            // the caller still hears that the payout is over.
            if (currentCollectionEvent.ClaimRewards() is not { } claim) break;
            // A grand prize stays off the counters until its panel is done; for an ordinary step
            // the list is empty.
            var withheld = ui.ItemMover.KeepOffCounters(claim.GrandPrize?.Rewards ?? [], Life);
            bar.Reward!.IsVisible = false;
            yield return WaitForAction(then =>
                ui.Rewards.PlayRewardChestAnimation(claim.Reward, then, ui.Texts["Take Your Reward"], isVisibleWatchAd: true));
            bar.Reward!.IsVisible = true;
            // The next step starts out empty even if a surplus was kept: of 13 points for a goal
            // of 10, the remaining 3 appear in the next round or the closing refresh.
            SetBarData(0);
            if (claim.GrandPrize is { } prize)
                yield return WaitForAction(then => ui.Open(new FeastGrandPrizePanel(ui, prize, withheld, then)));
            else if (currentCollectionEvent.Current is { } next)
                yield return WaitForAction(then => PlayNewRewardAddAnimation(next, isNewTarget: next.Picture != step.Picture, then));
            withheld.Dispose();
        }

        // Must come before the refresh, which does nothing while the flag is set.
        isAnimationPlaying = false;
        RefreshBarData();
        // All levels are won, so the feast can bring nothing more.
        if (currentCollectionEvent.IsWaitingForLevels) IsVisible = false;
        done?.Invoke();
    }

    /// <summary>The reward jumps out of the bar to the middle of the screen, where its chest is about to land.</summary>
    private void PlayRewardCollectAnimation(LadderStep step, Action then)
    {
        var reward = ui.FlightLayer.Add(new Sprite(RewardOf(step)) { Size = new(130), Clock = Clock });
        var centerToJumpAt = ItemMover.CoinSpawnPosBase;
        // The sprite lives in the flight layer, not in this node, so it has to be removed
        // explicitly if the bar goes away in mid-leap.
        Life.AtEnd(reward.Remove);
        reward.Place = Flight.MiddleOf(bar.Reward!);
        // The callback fires at the top of the growth, before the shrinking, so the payout moves
        // on while the sprite vanishes.
        reward.Begin().JumpTo(centerToJumpAt.X, centerToJumpAt.Y, 160, LeapSeconds).Grow(2, LeapSeconds).Then(then)
            .Shrink(0, 0.25, AutoEase.BackIn).Then(reward.Remove);
    }

    /// <summary>
    /// A step without a chest is pictured by its first reward, so its reward list must not be
    /// empty.
    /// </summary>
    private Picture RewardOf(LadderStep step) =>
        step.Chest is { } chest ? ui.Art.GetChestSpirte(chest) : ui.Art.GetRewardSprite(step.Reward[0].SelectRewardType);

    /// <summary>
    /// The next reward pops up in the middle of the screen and jumps into the bar, and so does the next target if it is new.
    /// </summary>
    private void PlayNewRewardAddAnimation(LadderStep step, bool isNewTarget, Action then)
    {
        var trophies = new List<Trophy>();
        if (isNewTarget) trophies.Add(Into(bar.Icon!, ui.Art[step.Picture]));
        trophies.Add(Into(bar.Reward!, RewardOf(step)));
        ui.ItemMover.PlayTrophiesCollectAnimation(trophies, then);

        static Trophy Into(Node place, Picture picture)
        {
            // The real node stays invisible until its flying copy lands on it.
            place.Opacity = 0;
            return new(picture, Amount: 0, () => place) { Landed = () => place.Opacity = 1, Sounds = FlightSounds };
        }
    }

    /// <summary>
    /// Turns a callback into a wait for the coroutine. The action must call its callback, or the
    /// payout never goes on.
    /// </summary>
    private static Wait WaitForAction(Action<Action> show)
    {
        // Set before the action starts, so a callback that comes at once also ends the wait.
        var isWaitingForAction = true;
        show(StopWaitingForAction);
        return Wait.Until(() => !isWaitingForAction);

        void StopWaitingForAction() => isWaitingForAction = false;
    }

    private void PlayBarFillEndPs() => ui.ItemMover.PlayHitParticle(bar.Reward!.ToSurface(bar.Reward.Size / 2));
}
