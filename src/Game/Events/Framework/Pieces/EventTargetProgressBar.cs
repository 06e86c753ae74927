using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Framework;

/// <summary>An event's progress bar, with the picture of what it collects and "186/300" on it. A full bar is golden.</summary>
public sealed class EventTargetProgressBar : Node
{
    private const double FillSeconds = 0.5;

    /// <summary>Raised with each new progress, as a share of the target.</summary>
    public event Action<float>? FillImageProgressAdded;

    /// <summary>Plays the animation for a step that was reached. It must call its second argument at the end.</summary>
    public Action<int, Action>? PlayStepAnimation { get; set; }

    private readonly Ui ui;
    private readonly ProgressBar progressBarFiller;
    private readonly ProgressBar goldenBar;
    private readonly Sprite progressBarGoal;
    private readonly Queue<int> stepToPlay = [];
    private EventStateData? shownState;
    private Motion? progressBarFillerTween;

    public EventTargetProgressBar(Ui ui, float width)
    {
        this.ui = ui;
        progressBarFiller = Add(new ProgressBar(ui.Stage, width - 30, ProgressFill.Green) { Anchor = new(1, 0.5f), Pivot = new(1, 0.5f) });
        goldenBar = progressBarFiller.Add(
            new ProgressBar(ui.Stage, progressBarFiller.Width, ProgressFill.Gold) { Anchor = new(0.5f), Value = 1, IsVisible = false });
        progressBarGoal = Add(ui.Picture("ui/Trophy", progressBarFiller.Height + 22));
        Size = new(width, progressBarFiller.Height);
        progressBarGoal.Anchor = new(0, 0.5f);
        progressBarGoal.X = 32;
    }

    /// <summary>Sets the bar on the first call, and animates it on later ones.</summary>
    public void UpdateFillBar(EventStateData state)
    {
        if (state == shownState) return;
        progressBarGoal.Picture = ui.Art[state.targetDisplayImage];
        var amounts = $"{Math.Min(state.TotalProgess, state.target)}/{state.target}";
        progressBarFiller.Text = amounts;
        goldenBar.Text = amounts;

        progressBarFillerTween?.Stop();
        // An animated bar turns golden only when it has filled.
        goldenBar.IsVisible = shownState is null && state.Share == 1;
        if (shownState is null)
        {
            progressBarFiller.Value = state.Share;
        }
        else
        {
            progressBarFillerTween = Begin().Change(FillSeconds, Between(progressBarFiller.Value, state.Share))
                .Then(() => goldenBar.IsVisible = state.Share == 1);
        }

        shownState = state;
        FillImageProgressAdded?.Invoke(state.Share);
    }

    /// <summary>Queues the animation of a step. The animations play one after the other.</summary>
    public void AddStepAnimationInQue(int step)
    {
        stepToPlay.Enqueue(step);
        if (stepToPlay.Count == 1) StartAnimationInMinigame();
    }

    private Action<double> Between(float from, float to) => t => progressBarFiller.Value = float.Lerp(from, to, (float)t);

    /// <summary>Plays the queued animations of steps, one after the other.</summary>
    private void StartAnimationInMinigame()
    {
        if (!stepToPlay.TryPeek(out var step)) return;
        if (PlayStepAnimation is null) PlayNext();
        else PlayStepAnimation(step, PlayNext);

        void PlayNext()
        {
            stepToPlay.TryDequeue(out _);
            StartAnimationInMinigame();
        }
    }
}
