using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Home;

/// <summary>
/// Plays the first lesson that is due when the player comes home. Everything else that is due waits for the next homecoming.
/// A lesson that can't continue ends as if skipped.
/// </summary>
public sealed class UITutorialController(GameApp app) : BaseLevelSceneStartAnimation
{
    private const double MaxWaitSeconds = 5;

    public UITutorialsStatus UiTutorialsStatus { get; } = new(app.Game.SPrefs);
    public bool IsTutorialRunning => currentRunTutorial is { HasEnded: false };

    private readonly List<IUITutorialBase> allPossibleTutorials = [];
    private Life? currentRunTutorial;
    private Action? endTutorial;

    private Ui Ui => app.Ui;

    public void Add(IUITutorialBase lesson) => allPossibleTutorials.Add(lesson);

    public override bool CheckForAnimationPlay() => app.Settings.Hints && allPossibleTutorials.Exists(lesson => lesson.CanPlayTutorial());

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver)
    {
        if (allPossibleTutorials.Find(lesson => lesson.CanPlayTutorial()) is { } due)
        {
            app.Home.Steps?.EndAfterThisStep();
            StartNewTutorialFromQueue(due, actionToCallOnAnimationOver);
        }
        else actionToCallOnAnimationOver();
    }

    /// <summary>Plays these lessons one after another, due or not.</summary>
    public void StartTestHints(IReadOnlyList<IUITutorialBase> toTestHint)
    {
        if (toTestHint.Count == 0)
        {
            Ui.Toast("Enter Test Hints in test list first");
            return;
        }
        IReadOnlyList<IUITutorialBase> others = [.. toTestHint.Skip(1)];
        StartNewTutorialFromQueue(toTestHint[0], others.Count == 0 ? null : () => StartTestHints(others));
    }

    /// <summary>Plays a lesson, due or not.</summary>
    public void StartNewTutorialFromQueue(IUITutorialBase lesson, Action? then = null)
    {
        OnButtonClick_Skip(); // Ends a lesson that is still running.
        var life = new Life(app.Home.Screen?.Life ?? app.Life);
        currentRunTutorial = life;
        life.Own(Ui.Input.BackBlocks.Take("a lesson"));
        endTutorial = () =>
        {
            lesson.TuronOffNew();
            life.End();
            then?.Invoke();
        };
        Ui.Stage.Clocks.Real.Run(PlaySteps(), life);

        IEnumerable<Wait> PlaySteps()
        {
            foreach (var step in lesson.StartTutorialStep(this))
            {
                if (life.HasEnded) yield break;
                yield return step;
                if (life.HasEnded) yield break;
            }

            if (!life.HasEnded) OnButtonClick_Skip();
        }
    }

    /// <summary>Ends the running lesson, if there is one.</summary>
    public void OnButtonClick_Skip()
    {
        if (IsTutorialRunning) endTutorial!();
    }

    /// <summary>
    /// Darkens everything but a control and points at it, until the player presses it. Without a control, the lesson ends.
    /// </summary>
    public Wait ListenOnButton(Node? target, string? text = null)
    {
        if (target is not (Button or RoomBubble)) return GiveUp();
        return Show(target, text is null ? null : Ui.Texts[text], needsPress: true);
    }

    /// <summary>Shows a text until the player continues. The lifted node, if there is one, stays bright.</summary>
    public Wait OpenHintDialog(string text, Node? lifted = null, params (string Name, object Value)[] values) =>
        Show(lifted, Ui.Texts[text, values], needsPress: false);

    /// <summary>Pauses between two steps. The player can't press anything, and so can't close what the next step explains.</summary>
    public Wait Pause(double seconds)
    {
        var hold = Ui.Block("a lesson", currentRunTutorial!);
        Ui.Stage.Clocks.Real.After(seconds, hold.Release, currentRunTutorial);
        return Wait.Seconds(seconds);
    }

    /// <summary>Waits for something that the last press has started. If it doesn't come soon, the lesson ends.</summary>
    public Wait WaitTillCondition(Func<bool> isThere)
    {
        var deadline = Ui.Stage.Clocks.Real.Now + MaxWaitSeconds;
        return Wait.Until(() =>
        {
            if (isThere()) return true;
            if (Ui.Stage.Clocks.Real.Now >= deadline) OnButtonClick_Skip();
            return !IsTutorialRunning;
        });
    }

    public Node? AtHome(string name) => app.Home.Find(name);

    /// <summary>The panel in front, if it is of this kind.</summary>
    public T? Front<T>() where T : Popup => Ui.Panels is [.., T front] ? front : null;

    private Wait Show(Node? target, Words? text, bool needsPress)
    {
        var step = new LessonStep(Ui, target, text, needsPress, OnButtonClick_Skip);
        Ui.Open(step, currentRunTutorial);
        return Wait.Until(() => !step.IsOpen);
    }

    private Wait GiveUp()
    {
        OnButtonClick_Skip();
        return Wait.Frames(1);
    }
}
