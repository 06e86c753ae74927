using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>
/// Plays the steps of one homecoming, one after the other. At most one of them is extra: news, an offer, a request or a reminder. Extra
/// steps, and others that can wait, are left out if the homecoming would get more than two panels. They stay due for the next homecoming.
/// A step that throws or never ends is skipped.
/// </summary>
public sealed partial class Vexo_LevelSceneStartAnimationPlayerSystem
{
    private const int MaxPanels = 2;

    public bool IsPlaying { get; private set; }

    /// <summary>Whether all steps of this homecoming are over.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Whether an offer, a request or a reminder was shown.</summary>
    public bool HasAsked { get; private set; }

    /// <summary>Whether offers, requests and reminders are left out.</summary>
    public bool IsQuiet { get; init; }

    private Clock Clock => app.Ui.Stage.Clocks.Real;

    private Log Log => app.Game.Log;

    private readonly GameApp app;
    private readonly Life life;
    private readonly Func<bool> isFree;
    private int panelsSeen;
    private bool hasPlayedExtra;
    private bool isEnding;
    private Action? actionToCallOnAllAnimationsOver;

    /// <param name="life">The life of the home screen.</param>
    /// <param name="isFree">Whether the player sees the home screen, and nothing covers it.</param>
    public Vexo_LevelSceneStartAnimationPlayerSystem(GameApp app, Life life, Func<bool> isFree)
    {
        this.app = app;
        this.life = life;
        this.isFree = isFree;
        app.Ui.PanelOpened.Listen(_ => panelsSeen++, life);
    }

    /// <summary>Starts the steps. If they are already playing, only adds <paramref name="then"/> to the callbacks at the end.</summary>
    public void OnPlayLevelSceneStartAnimationSystem(Action? then = null, bool isWait = false)
    {
        actionToCallOnAllAnimationsOver += then;
        if (IsPlaying) return;
        IsPlaying = true;
        IsOver = false;
        Clock.Run(Run([.. Due()], isWait), life);
    }

    /// <summary>
    /// Marks the steps as over without playing them, because the player has asked for something else. Does nothing if they are playing.
    /// </summary>
    public void Skip()
    {
        if (!IsPlaying) IsOver = true;
    }

    /// <summary>Ends the run after the current step. The remaining steps wait for the next run.</summary>
    public void EndAfterThisStep() => isEnding = IsPlaying;

    private IEnumerable<DueStep> Due() => app.Sockets.HomeSteps.Entries.Where(entry => IsDue(entry.Thing))
        .Select(entry => new DueStep(entry.Thing, entry.Order, IsExtra: entry.Order >= HomeStepOrder.News && !entry.Thing.IsOwed))
        .Where(dueStep => !IsLeftOut(dueStep));

    private bool IsLeftOut(DueStep dueStep)
    {
        if (dueStep.IsExtra && hasPlayedExtra) return true;
        if (dueStep.Asks && IsQuiet) return true;
        var canWait = dueStep.IsExtra || dueStep.Step.CanWait;
        return canWait && panelsSeen + dueStep.Step.Panels > MaxPanels;
    }

    private bool IsDue(BaseLevelSceneStartAnimation step) => app.Try($"The check of the home step {step}", step.CheckForAnimationPlay);

    private IEnumerable<Wait> Run(List<DueStep> currentAniamations, bool isWait)
    {
        foreach (var dueStep in currentAniamations) Log.Debug($"|=>| LevelAdd Anim: {dueStep.Step} is added!!");
        if (isWait) yield return Wait.Frames(2);
        foreach (var dueStep in currentAniamations)
        {
            yield return Wait.Until(() => isFree() || IsLeftOut(dueStep));
            if (IsLeftOut(dueStep)) continue;
            // If a step is no longer due, an earlier one has changed something. Later steps may be affected too, so the run ends.
            if (!IsDue(dueStep.Step)) break;
            hasPlayedExtra |= dueStep.IsExtra;
            HasAsked |= dueStep.Asks;

            var laterSteps = currentAniamations.SkipWhile(other => other != dueStep).Skip(1);
            var isPanelNear = dueStep.Step.Panels == 0
                && laterSteps.Any(later => later.Step.Panels > 0 && !IsLeftOut(later) && IsDue(later.Step));
            foreach (var wait in PlayNextAnimation(dueStep.Step, isPanelNear)) yield return wait;
            if (isEnding) break;
        }
        OnAllAnimationsOver();
    }

    /// <param name="isPanelNear">
    /// Whether a panel follows. A cover then keeps presses from the buttons, because the panel could open at the same moment.
    /// </param>
    private IEnumerable<Wait> PlayNextAnimation(BaseLevelSceneStartAnimation step, bool isPanelNear)
    {
        Log.Debug($"PlayNextAnimation() : {step}");
        var ui = app.Ui;
        var isOver = false;
        var timeoutStart = Clock.Now;
        using var stepLife = new Life(life);
        if (isPanelNear)
        {
            var cover = ui.SceneLayer.Add(new Control { Name = "Skip", IsModal = true }.CoverStage(ui));
            cover.Order = int.MaxValue;
            stepLife.AtEnd(cover.Remove);
        }

        Hold? block = null;
        ui.PanelOpened.Listen(_ => UpdateBlock(), stepLife);
        ui.PanelClosed.Listen(_ => UpdateBlock(), stepLife);
        UpdateBlock();

        var hasStarted = app.Try($"The home step {step}", () => step.OnPlayAnimation(OnAnimationOver));
        if (!hasStarted) yield break;
        while (!isOver)
        {
            // Time that the player spends on a panel or a lesson doesn't count.
            if (!isFree() || ui.Input.BackBlocks.Any) timeoutStart = Clock.Now;
            if (Clock.Now >= timeoutStart + step.Timeout)
            {
                Log.Error($"The home step {step} has not ended after {step.Timeout} s, and is left behind.");
                yield break;
            }
            yield return Wait.Frames(1);
        }

        // The input isn't blocked while a panel is open, because the panel needs it.
        void UpdateBlock()
        {
            block?.Release();
            if (step.CanBlocker && ui.Panels.Count == 0) block = ui.Block($"the home step {step}", stepLife);
        }

        void OnAnimationOver() => isOver = true;
    }

    private void OnAllAnimationsOver()
    {
        Log.Debug("PlayNextAnimation() : FinishAll");
        var then = actionToCallOnAllAnimationsOver;
        IsPlaying = false;
        IsOver = true;
        isEnding = false;
        actionToCallOnAllAnimationsOver = null;
        app.Try("What follows the home steps", () => then?.Invoke());
    }

    private sealed record DueStep(BaseLevelSceneStartAnimation Step, int Order, bool IsExtra)
    {
        public bool Asks => IsExtra && Order >= HomeStepOrder.Offer;
    }
}
