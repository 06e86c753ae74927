/*
 * Shows a card for each step above a track with a bar, numbered discs and an arrow. The
 * constructor draws a still view, at the given step or, if raised, at the one before. Opened
 * starts the move only if CurrentStep still differs from the target; Arrive then brings cards,
 * discs and CurrentStep up to it. While stepUp runs, a tap or the cross finishes it, and only a
 * later press on the cross closes the panel.
 */
using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>The three steps of the booster rush, and where the player stands.</summary>
public sealed class Vexo_BoosterRushPanelHandler : Dialog
{
    private const float CardDistance = 308;
    private const float BarWidth = 880;
    private const double SecondsBeforeStepUp = 1.5;
    private const double moveDuration = 1;
    private const double fadeDuration = 0.5;
    private const double fillDuration = 1.5;

    /// <summary>The step that is shown.</summary>
    public int CurrentStep { get; private set; }

    public bool isPlayingAnimation => stepUp is { IsRunning: true };

    private readonly int step;
    private readonly IReadOnlyList<RushCard> cards;
    private readonly ProgressBar fillBar;
    private readonly Node discs;
    private readonly Node progressArrow;
    private Motion? stepUp;

    /// <param name="isRaised">Whether the panel opens at the step before, and then moves on.</param>
    public Vexo_BoosterRushPanelHandler(Ui ui, int step, bool isRaised = false)
        : base(ui, ui.Texts["Event/BoosterRush"], Theme.Orange, width: 1000)
    {
        this.step = step;
        Name = "BoosterRush";
        SetFigure("season/TopBoosterRush");
        cards = [.. Enumerable.Range(1, BoosterStreak.Steps).Select(number => new RushCard(ui, number))];

        var track = new Node { Size = new(BarWidth, 160), Clock = Clock };
        fillBar = track.Add(new ProgressBar(ui.Stage, BarWidth, ProgressFill.Gold) { Place = new(BarWidth / 2, 118) });
        discs = track.Add(new Node { Y = fillBar.Y });
        progressArrow = track.Add(new Node { Y = 24 });
        progressArrow.Add(ui.Picture("season/RushArrow", 90))
            .Begin().MoveBy(0, -10, 0.4, AutoEase.SineInOut).Then().MoveBy(0, 10, 0.4, AutoEase.SineInOut).Loop();

        var rule = ui.Text(Texts["Rush/Rule"]);
        rule.Width = 720;
        Content.Padding = Content.Padding with { Left = 40, Right = 40, Bottom = Gap.Huge };
        Content.Spacing = Gap.Small + 4;
        // The gap of 308 - 284 = 24 puts the card centres 308 apart, the same distance that
        // PlaceOf uses for the discs and the arrow.
        Content.Put(rule, new Row(CardDistance - cards[0].Width, cards), track, ui.Caption(Texts["Rush/Warning"], TypeSize.Small));

        // A panel raised to step 2 opens at 1. Step 0 has none before it, so it stays at 0 and
        // nothing animates.
        SetMyView(isRaised ? Math.Max(0, step - 1) : step, seconds: 0);
        fillBar.Value = GetFillAmount(CurrentStep);
        progressArrow.X = PlaceOf(CurrentStep);
        // Before the first win the arrow is hidden; the move to step 1 fades it in.
        progressArrow.Opacity = CurrentStep > 0 ? 1 : 0;
    }

    protected override void Opened()
    {
        if (CurrentStep != step) PlayMyCrownGetAnimaion();
    }

    protected override void OnTryClose()
    {
        if (isPlayingAnimation) stepUp!.Finish();
        else base.OnTryClose();
    }

    // The second of the three steps is in the middle.
    private static float PlaceOf(int step) => step == 0 ? 0 : BarWidth / 2 + (step - 2) * CardDistance;

    /// <summary>
    /// The bar ends about midway between two discs: 0.33 of 880 is 290, with the discs of steps 1
    /// and 2 at 132 and 440.
    /// </summary>
    private static float GetFillAmount(int step) => step switch { 1 => 0.33f, 2 => 0.67f, 3 => 1, _ => 0 };

    private void SetMyView(int shown, double seconds)
    {
        CurrentStep = shown;
        // Iterates over a copy, because removing a disc changes the list of children.
        foreach (var disc in discs.Children.ToList()) disc.Remove();
        foreach (var (index, card) in cards.Index())
        {
            card.Choose(index + 1 == shown, seconds);
            // Discs up to the shown step are green, while only the card of that very step is
            // chosen. For step 2, discs 1 and 2 are green; for step 0, none is, and no card is
            // chosen.
            discs.Add(Ui.StepDisc(index + 1, isGreen: index < shown, size: 104)).X = PlaceOf(index + 1);
        }
    }

    // Moves the arrow and the bar to the new step. Meanwhile, a press ends the animation instead of closing the panel.
    private void PlayMyCrownGetAnimaion()
    {
        var skip = Add(new TouchAreaDetector { Name = "Tap to skip", Size = Size, Pivot = TopLeft });
        // The starting values are kept because each frame blends from them, not from the value of
        // the frame before.
        var startX = progressArrow.X;
        var startFill = fillBar.Value;
        var startOpacity = progressArrow.Opacity;
        skip.Pressed += () => stepUp?.Finish();
        stepUp = Begin().Wait(SecondsBeforeStepUp).Then(() =>
            {
                Stage.Sound("event_collection_progressBarLoop");
                // The arrow arrives after 1 second, but the bar fills for 1.5, so the cards change
                // before the animation ends. The timer is tied to the tap area, which is removed
                // at the end.
                Clock.After(moveDuration, Arrive, skip.Life);
            })
            .Change(moveDuration, t => progressArrow.X = float.Lerp(startX, PlaceOf(step), (float)t), AutoEase.BackInOut)
            .Change(fadeDuration, t => progressArrow.Opacity = float.Lerp(startOpacity, 1, (float)t))
            .Change(fillDuration, t => fillBar.Value = float.Lerp(startFill, GetFillAmount(step), (float)t), AutoEase.QuadOut)
            .Then(() =>
            {
                Arrive();
                skip.Remove();
            });

        // Called when the arrow has arrived, and again at the end of the animation, which a press can bring forward.
        void Arrive()
        {
            // Lets the second call pass without effect, so the hat leaps once.
            if (CurrentStep == step) return;
            SetMyView(step, fadeDuration);
            // The step is at least 1 here, since the view differs from the target only in a panel
            // raised from the step before.
            cards[step - 1].PlayHatScaleParticale();
        }
    }
}
