/*
 * Keeps its own place on the square and moves only the hand picture inside it, out to (34, 34) and
 * back to the pressing point.
 */
using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>A hand that presses one square over and over.</summary>
internal sealed class TutorialDoubleTabHandController : TutorialHand
{
    private readonly Sprite hand;

    public TutorialDoubleTabHandController(Gallery art, Vector2 place)
    {
        Place = place;
        hand = AddHand(art);
    }

    /// <summary>
    /// Ends each round at (0, 0), so the loop restarts without a jump.
    /// </summary>
    public void LoopHandAnimation() =>
        hand.Begin().MoveTo(34, 34, 0.35, AutoEase.SineInOut).Then().MoveTo(0, 0, 0.15, AutoEase.QuadIn).Wait(0.12).Loop();
}
