/*
 * Shows the rush as a row of cakes above a card with the task and the progress bar. The
 * constructor builds the row and SetView fills it from the event. When the page comes in, the
 * cakes spring up and, if a chest is ready, a coroutine lets it leap, claims it, waits for the
 * reward show and redraws, until no chest is ready or the page is closed. The event holds the
 * progress; the page only reads it again after each claim.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The cakes of the cook rush. Filled chests open by themselves, one after the other.</summary>
public sealed class Vexo_CookRushEventUIView : FullPage
{
    private const float TableY = 1540;
    private const float CakeDistance = 208;

    /// <summary>The time in seconds for which the player sees the full chest before it leaps.</summary>
    private const double SecondsBeforeLeap = 0.6;

    private const double LeapSeconds = 0.5;

    /// <summary>The cakes, each with its chest on top.</summary>
    public IReadOnlyList<Vexo_CookRushChestUIViewData> santasFortuneChestUIViews { get; }

    private readonly Vexo_CookRushEvent santaFortuneEvent;
    private readonly LadderBar bar;

    public Vexo_CookRushEventUIView(Ui ui, Vexo_CookRushEvent santaFortuneEvent, Vexo_MyEventsInitializer shown)
        : base(ui, shown.Title, Theme.Green, "season/HeaderCookRush")
    {
        this.santaFortuneEvent = santaFortuneEvent;
        Name = "CookRush";
        bar = new(ui, 900);
        Page.SetBackdrop("season/BackdropCookRush");
        Page.HangRibbon();
        AddHelp(() => shown.OpenHelp());

        var task = ui.Text("", TypeSize.Small + 4);
        // The action asks the event each time it runs, so the task gives way to the reason once
        // sweets no longer count.
        ui.Follow(task, () => task.Words = Texts[santaFortuneEvent.CanCollectProgress() ? "CookRush/Task" : santaFortuneEvent.OverText]);
        var card = new Column(0, task, bar)
        {
            Ground = ui.Art["ui/CardCream"],
            Width = 1000,
            Padding = new(Gap.Medium, Gap.Large, Gap.Medium, Gap.Medium),
        };
        var dates = ui.Game.Options.IsTester
            ? new EventDateParser(ui, () => (santaFortuneEvent.GetEventStartDateTime(), santaFortuneEvent.GetEventEndDateTime())).OnCard()
            : null;
        Content.Padding = Content.Padding with { Top = 62, Bottom = Gap.Medium };
        Content.Put(new CountdownChip(ui, () => santaFortuneEvent.EndsAt, ChipLook.Dark), dates, new Node { FillsHeight = true }, card);

        // The pictures show cakes from low to high. If there are fewer steps than pictures, the middle pictures are used.
        var count = santaFortuneEvent.Steps.Count;
        // Three steps give 1 + 2 / 2 = 2, so pictures 2 to 4 are used. Four give 1 + 1 / 2 = 1, so
        // pictures 1 to 4.
        var lowestPicture = 1 + (Vexo_CookRushData.MaxStages - count) / 2;
        // The centre of the row as an index, which can be a half. For four cakes it is 1.5, and
        // they stand at -312, -104, 104 and 312 from the middle of the screen.
        var middle = (count - 1) / 2f;
        santasFortuneChestUIViews =
        [
            .. santaFortuneEvent.Steps.Select((step, index) => Page.Add(
                new Vexo_CookRushChestUIViewData(ui, step, index, lowestPicture + index)
                {
                    Place = new(Stage.Width / 2 + (index - middle) * CakeDistance, TableY),
                })),
        ];
        // Comes last because it needs both the bar and the cakes.
        SetView();
    }

    protected override void Opened()
    {
        // With a chest ready, the event's button leads here even if the greeting is due. The page
        // then counts as the greeting, which would otherwise still open afterwards.
        if (!santaFortuneEvent.IsEventParticipationPopUpShowed) santaFortuneEvent.OnParticipationPopUpShowed();
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        // Each cake starts 0.08 seconds after the one to its left, so a fifth one starts at 0.32.
        foreach (var (index, cake) in santasFortuneChestUIViews.Index()) cake.SpringUp(wait: 0.08 * index);
        if (santaFortuneEvent.IsClaimReady) Clock.Run(BalloonTransferAndRewardClaimAnimation(), Life);
    }

    private void SetView()
    {
        foreach (var cake in santasFortuneChestUIViews) cake.SetChestState(santaFortuneEvent.CurrentCompletedSteps);
        if (santaFortuneEvent.Current is { } step)
        {
            bar.Show(step, santaFortuneEvent.CurrentCollectedAmount);
            return;
        }

        // No step is current once all are claimed, so the bar stays full on the last one.
        var lastStep = santaFortuneEvent.Steps[^1];
        bar.Show(lastStep, lastStep.Goal);
    }

    /// <summary>Opens the filled chests, one after the other.</summary>
    private IEnumerable<Wait> BalloonTransferAndRewardClaimAnimation()
    {
        // Kept to notice if another rush has begun by the time a reward show ends.
        var began = santaFortuneEvent.GetEventStartDateTime();
        while (santaFortuneEvent.IsClaimReady && IsOpen)
        {
            // Input is blocked only for the pause and the leap, and is free again before the
            // reward show starts.
            using (Ui.Block("a chest of the cook rush", Life))
            {
                yield return Wait.Seconds(SecondsBeforeLeap);
                Ui.Bubble.HidePopUp();
                // The leap must come before ClaimRewards, after which CurrentCompletedSteps points
                // to the next cake.
                if (santasFortuneChestUIViews.ElementAtOrDefault(santaFortuneEvent.CurrentCompletedSteps) is { } cake)
                {
                    // The chest leaps in front of the other cakes.
                    cake.Order = santaFortuneEvent.CurrentCompletedSteps + 1;
                    cake.Leap(LeapSeconds);
                }

                yield return Wait.Seconds(LeapSeconds);
            }

            var isOver = false;
            // The claim is made before the show begins, so the next check of IsClaimReady sees the
            // following step. Waiting for the callback keeps two shows from overlapping.
            Ui.Rewards.PlayRewardChestAnimation(santaFortuneEvent.ClaimRewards()?.Reward, () => isOver = true, isVisibleWatchAd: true);
            yield return Wait.Until(() => isOver);
            OnChestClaimAnimationOver(began);
        }
    }

    /// <param name="began">The start of the rush whose chests are being opened.</param>
    private void OnChestClaimAnimationOver(DateTime began)
    {
        // After the last chest, or if another rush has replaced this one, the cakes on show are
        // out of date. Closing the page also ends the loop, which checks IsOpen.
        if (santaFortuneEvent.AreRewardsClaimed || santaFortuneEvent.GetEventStartDateTime() != began) Close();
        else SetView();
    }
}
