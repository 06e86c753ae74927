namespace Dornapel.Game.App;

/// <summary>Something that is shown when the player comes home: a flight to an event's button, a result, an offer.</summary>
public abstract class BaseLevelSceneStartAnimation
{
    /// <summary>Nothing can be pressed while it plays.</summary>
    public bool CanBlocker { get; init; }

    /// <summary>Whether it has something to show now. Asked several times, so it changes nothing.</summary>
    public abstract bool CheckForAnimationPlay();

    /// <param name="onAnimationOver">Lets the next step begin.</param>
    public abstract void OnPlayAnimation(Action onAnimationOver);
}
