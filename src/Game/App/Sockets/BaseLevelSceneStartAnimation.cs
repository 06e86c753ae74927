namespace Dornapel.Game.App;

/// <summary>Something that is shown when the player comes home: a flight to an event's button, a result, an offer.</summary>
public abstract class BaseLevelSceneStartAnimation
{
    /// <summary>Nothing can be pressed while it plays, but for the panels that it opens.</summary>
    public bool CanBlocker { get; init; }

    /// <summary>When it has shown no panel and no lesson for so many seconds and has not ended, the home goes on without it.</summary>
    public double Patience { get; init; } = 10;

    /// <summary>It stands among the news, but what it has to show now can't wait for a quieter homecoming.</summary>
    public virtual bool IsOwed { get; init; }

    /// <summary>It is owed, but its button's mark tells of it and nothing is lost meanwhile: a full homecoming goes without it.</summary>
    public bool CanWait { get; init; }

    /// <summary>How many panels it brings, as a page and its chest are two. None: something only flies.</summary>
    public virtual int Panels { get; init; } = 1;

    /// <summary>Whether it has something to show now. Asked several times, so it changes nothing.</summary>
    public abstract bool CheckForAnimationPlay();

    /// <param name="actionToCallOnAnimationOver">Lets the next step begin.</param>
    public abstract void OnPlayAnimation(Action actionToCallOnAnimationOver);

    public override string ToString() => GetType().Name;
}
