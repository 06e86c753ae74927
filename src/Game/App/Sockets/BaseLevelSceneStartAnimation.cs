namespace Dornapel.Game.App;

/// <summary>A step that is played when the player comes home: a flight to an event's button, a result, or an offer.</summary>
public abstract class BaseLevelSceneStartAnimation
{
    /// <summary>Whether the step blocks the input. Panels that it opens still work.</summary>
    public bool CanBlocker { get; init; }

    /// <summary>
    /// The time-out in seconds, after which the home screen continues without the step. It starts anew after a panel or a lesson.
    /// </summary>
    public double Timeout { get; init; } = 10;

    /// <summary>Whether the step is exempt from the limits on extra steps. See <see cref="HomeStepOrder.News"/>.</summary>
    public virtual bool IsOwed { get; init; }

    /// <summary>
    /// Whether the step can wait for a later homecoming: nothing is lost, and a mark on the event's button tells the player.
    /// </summary>
    public bool CanWait { get; init; }

    /// <summary>The number of panels that the step opens, for example 2 for a page and its chest; 0 for a flight.</summary>
    public virtual int Panels { get; init; } = 1;

    /// <summary>Whether the step has something to show now. Called several times, so it must not change anything.</summary>
    public abstract bool CheckForAnimationPlay();

    /// <param name="actionToCallOnAnimationOver">Must be called when the step is over, so that the next one can start.</param>
    public abstract void OnPlayAnimation(Action actionToCallOnAnimationOver);

    public override string ToString() => GetType().Name;
}
