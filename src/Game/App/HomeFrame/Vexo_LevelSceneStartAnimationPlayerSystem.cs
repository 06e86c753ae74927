using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>
/// Plays the steps of one homecoming, one at a time. What can wait comes only while that makes no more than two panels, and of what
/// the player is not owed only one: the rest stays due for a quieter homecoming. A step that fails or never answers costs only itself.
/// </summary>
public sealed partial class Vexo_LevelSceneStartAnimationPlayerSystem
{
    private const int EnoughPanels = 2;

    public bool IsPlaying { get; private set; }

    /// <summary>All has been shown that came with this homecoming.</summary>
    public bool IsOver { get; private set; }

    /// <summary>An offer, a request or a reminder has come.</summary>
    public bool HasAsked { get; private set; }

    /// <summary>No offer, request or reminder comes.</summary>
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

    /// <param name="life">That of the home screen.</param>
    /// <param name="isFree">Whether the player looks at the home and at nothing else.</param>
    public Vexo_LevelSceneStartAnimationPlayerSystem(GameApp app, Life life, Func<bool> isFree)
    {
        this.app = app;
        this.life = life;
        this.isFree = isFree;
        app.Ui.PanelOpened.Listen(_ => panelsSeen++, life);
    }

    /// <summary>Starts a run; while one is under way, only <paramref name="then"/> is added to it.</summary>
    public void OnPlayLevelSceneStartAnimationSystem(Action? then = null, bool isWait = false)
    {
        actionToCallOnAllAnimationsOver += then;
        if (IsPlaying) return;
        IsPlaying = true;
        IsOver = false;
        Clock.Run(Run([.. Due()], isWait), life);
    }

    /// <summary>Nothing comes with this homecoming: the player has asked for something else.</summary>
    public void Skip() => IsOver = !IsPlaying;

    /// <summary>The steps after the one that is playing wait for the next run.</summary>
    public void EndAfterThisStep() => isEnding = IsPlaying;

    private IEnumerable<Turn> Due() => app.Sockets.HomeSteps.Entries.Where(entry => Check(entry.Thing))
        .Select(entry => new Turn(entry.Thing, entry.Order, IsExtra: entry.Order >= HomeStepOrder.News && !entry.Thing.IsOwed))
        .Where(turn => !MustWait(turn));

    private bool MustWait(Turn turn) => (turn.IsExtra && hasPlayedExtra) || (turn.Asks && IsQuiet)
        || ((turn.IsExtra || turn.Step.CanWait) && panelsSeen + turn.Step.Panels > EnoughPanels);

    private bool Check(BaseLevelSceneStartAnimation step) => app.Try($"The check of the home step {step}", step.CheckForAnimationPlay);

    private IEnumerable<Wait> Run(List<Turn> currentAniamations, bool isWait)
    {
        foreach (var turn in currentAniamations) Log.Debug($"|=>| LevelAdd Anim: {turn.Step} is added!!");
        if (isWait) yield return Wait.Frames(2);
        foreach (var turn in currentAniamations)
        {
            yield return Wait.Until(() => isFree() || MustWait(turn));
            if (MustWait(turn)) continue;
            // What an earlier step has changed may concern the later ones too: they wait for the next run.
            if (!Check(turn.Step)) break;
            hasPlayedExtra |= turn.IsExtra;
            HasAsked |= turn.Asks;
            var later = currentAniamations.SkipWhile(one => one != turn).Where(next => next.Step.Panels > 0 && !MustWait(next));
            var isPanelNear = turn.Step.Panels == 0 && later.Any(next => Check(next.Step));
            foreach (var wait in PlayNextAnimation(turn.Step, isPanelNear)) yield return wait;
            if (isEnding) break;
        }
        OnAllAnimationsOver();
    }

    /// <param name="isPanelNear">The player can only skip it: a button would have the panel open under his finger.</param>
    private IEnumerable<Wait> PlayNextAnimation(BaseLevelSceneStartAnimation step, bool isPanelNear)
    {
        Log.Debug($"PlayNextAnimation() : {step}");
        var ui = app.Ui;
        var isOver = false;
        var seenAt = Clock.Now;
        using var playing = new Life(life);
        if (isPanelNear)
        {
            var cover = ui.SceneLayer.Add(new Control { Name = "Skip", IsModal = true, Size = ui.Stage.Root.Size, Pivot = default });
            cover.Order = int.MaxValue;
            playing.AtEnd(cover.Remove);
        }
        Hold? block = null;
        ui.PanelOpened.Listen(_ => Block(), playing);
        ui.PanelClosed.Listen(_ => Block(), playing);
        Block();
        if (!app.Try($"The home step {step}", () => step.OnPlayAnimation(OnAnimationOver))) yield break;
        while (!isOver)
        {
            // The player may look at a panel or a lesson for as long as he likes.
            if (!isFree() || ui.Input.BackBlocks.Any) seenAt = Clock.Now;
            if (Clock.Now >= seenAt + step.Patience)
            {
                Log.Error($"The home step {step} has not ended after {step.Patience} s, and is left behind.");
                yield break;
            }
            yield return Wait.Frames(1);
        }

        // A panel needs the player's hands.
        void Block()
        {
            block?.Release();
            if (step.CanBlocker && ui.Panels.Count == 0) block = ui.Block($"the home step {step}", playing);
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

    private sealed record Turn(BaseLevelSceneStartAnimation Step, int Order, bool IsExtra)
    {
        public bool Asks => IsExtra && Order >= HomeStepOrder.Offer;
    }
}
