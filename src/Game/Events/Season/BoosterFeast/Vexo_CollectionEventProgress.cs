using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The feast's bar on the home screen. It shows how the steps that were filled pay, one after the other.</summary>
public sealed class Vexo_CollectionEventProgress : Node
{
    public const string ButtonName = "Booster feast";

    public static readonly (string Appears, string Lands) FlightSounds = ("HammerSpkMainScreen", "PowerGoInButton");

    private const float PlateHeight = 128;
    private const float BarScale = 0.92f;
    private const double LeapTime = 0.35;

    public bool isAnimationPlaying { get; private set; }

    /// <summary>Where the candies land.</summary>
    public Node? Icon => bar.Icon;

    private readonly Ui ui;
    private readonly Vexo_BoosterFeastEvent feast;
    private readonly LadderBar bar;
    private readonly Row activateNowTextHolder;

    public Vexo_CollectionEventProgress(Ui ui, Vexo_BoosterFeastEvent feast, Vexo_MyEventsInitializer shown, float width)
    {
        (this.ui, this.feast, Size, Clock) = (ui, feast, new(width, PlateHeight + 56), ui.Stage.Clocks.Real);
        var allHolder =
            Add(new Button(ui.Art["ui/ButtonBlue"]) { Name = ButtonName, Size = new(width, PlateHeight), Anchor = new(0.5f, 0) });
        allHolder.Y = PlateHeight / 2 + 8;
        allHolder.Pressed += OnTabClick;
        bar = allHolder.Content.Add(new LadderBar(ui, (width - 24) / BarScale) { Scale = BarScale });
        bar.ClaimPressed += () => StartCollection(null);
        activateNowTextHolder = allHolder.Content.Add(new Row(Gap.Medium,
            ui.Picture("season/FeastPie", 100), ui.Heading(ui.Texts["Feast/Completed"], on: Theme.Blue), ui.Picture("ui/Checkmark", 80)));
        var collectionTimer =
            Add(new CountdownChip(ui, () => feast.EndsAt, ChipLook.Dark) { Anchor = new(0.5f, 1), Y = -32, Scale = 0.86f });
        collectionTimer.Ended += feast.Events.CheckForTodayEvents;
        ui.Follow(this, RefreshBarData);

        void OnTabClick() => ui.Game.Calendar.CheckForTimeMismatchAndOpenPopUpIfMismatch(() => shown.UnlockedBtnClick());
    }

    public void RefreshBarData()
    {
        if (!isAnimationPlaying) SetBarData(feast.GetCollectionInfo().amountHave);
    }

    /// <param name="onAnimationEndEvent">Called once: after the last reward, or after the grand prize.</param>
    public void StartCollection(Action? onAnimationEndEvent)
    {
        if (isAnimationPlaying) onAnimationEndEvent?.Invoke();
        else Clock.Run(Collect(onAnimationEndEvent), Life);
    }

    private void SetBarData(int amount)
    {
        (bar.IsVisible, activateNowTextHolder.IsVisible) = (feast.Current is not null, feast.Current is null);
        if (feast.Current is { } step) bar.Show(step, amount);
    }

    private IEnumerable<Wait> Collect(Action? done)
    {
        isAnimationPlaying = true;
        while (feast is { IsClaimReady: true, Current: { } step })
        {
            using (ui.Block("the feast's bar fills", Life))
            {
                SetBarData(feast.CurrentCollectedAmount);
                yield return Wait.Seconds(LadderBar.FillTime);
                ui.ItemMover.PlayHitParticle(bar.Reward!.ToSurface(bar.Reward.Size / 2));
                bar.Reward.IsVisible = false;
                yield return Over(then => PlayRewardCollectAnimation(step, then));
                bar.Reward.IsVisible = true;
            }

            if (feast.ClaimRewards() is not { } claim) break;
            var withheld = ui.ItemMover.KeepOffCounters(claim.GrandPrize?.Rewards ?? [], Life);
            bar.Reward!.IsVisible = false;
            yield return Over(then => ui.Rewards.PlayRewardChestAnimation(claim.Reward, then, isVisibleWatchAd: true));
            bar.Reward!.IsVisible = true;
            SetBarData(0);
            if (claim.GrandPrize is { } prize) yield return Over(then => ui.Open(new FeastGrandPrizePanel(ui, prize, withheld, then)));
            else if (feast.Current is { } next)
                yield return Over(then => PlayNewRewardAddAnimation(next, next.Picture != step.Picture, then));
            withheld.Dispose();
        }

        isAnimationPlaying = false;
        RefreshBarData();
        done?.Invoke();
    }

    /// <summary>The reward jumps out of the bar to the middle of the screen, where its chest is about to land.</summary>
    private void PlayRewardCollectAnimation(LadderStep step, Action then)
    {
        var (reward, to) = (ui.FlightLayer.Add(new Sprite(RewardOf(step)) { Size = new(130), Clock = Clock }), ItemMover.CoinSpawnPosBase);
        Life.AtEnd(reward.Remove);
        reward.Place = Flight.MiddleOf(bar.Reward!);
        reward.Begin().JumpTo(to.X, to.Y, 160, LeapTime).Grow(2, LeapTime).Then(then).Shrink(0, 0.25, AutoEase.BackIn).Then(reward.Remove);
    }

    private Picture RewardOf(LadderStep step) =>
        step.Chest is { } chest ? ui.Art.GetChestSpirte(chest) : ui.Art.GetRewardSprite(step.Reward[0].SelectRewardType);

    /// <summary>The next reward pops up in the middle of the screen and jumps into the bar, and so does a new thing to collect.</summary>
    private void PlayNewRewardAddAnimation(LadderStep step, bool isNewTarget, Action then)
    {
        var reward = RewardOf(step);
        ui.ItemMover.PlayTrophiesCollectAnimation(
            isNewTarget ? [Into(bar.Icon!, ui.Art[step.Picture]), Into(bar.Reward!, reward)] : [Into(bar.Reward!, reward)], then);

        static Trophy Into(Node place, Picture picture)
        {
            place.Opacity = 0;
            return new(picture, 0, () => place) { Landed = () => place.Opacity = 1, Sounds = FlightSounds };
        }
    }

    private static Wait Over(Action<Action> show)
    {
        var isOver = false;
        show(() => isOver = true);
        return Wait.Until(() => isOver);
    }
}
