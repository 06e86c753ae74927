using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A hand that swipes from one square to the next, over and over.</summary>
internal sealed class TutorialHandSwapHandler : TutorialHand
{
    private const double delayedWait = 0.3;
    private const double tweenTime = 0.5;
    private const double waitTime = 0.25;

    /// <param name="itemImage">The sweet that the hand carries, if any.</param>
    public TutorialHandSwapHandler(Gallery art, Vector2 startPosition, Sprite? itemImage)
    {
        Place = startPosition;
        if (itemImage is not null) Add(itemImage);
        AddHand(art);
    }

    // The first move takes no time. It puts the hand back each time the loop starts again.
    public void LoopHandAnimation(Vector2 targetPosition) => Begin().MoveTo(X, Y, 0).Wait(delayedWait)
        .MoveTo(targetPosition.X, targetPosition.Y, tweenTime, AutoEase.Linear).Wait(waitTime).Loop();
}
