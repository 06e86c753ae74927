using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A hand that shows a move. Its place is the tip of its finger.</summary>
internal abstract class TutorialHand : Node
{
    /// <summary>The width and height of the hand's picture.</summary>
    public const float Length = 190;

    // The finger tip is at (22, 12) in the picture, which is drawn on 128 x 128 units.
    protected Sprite AddHand(Gallery art) => Add(new Sprite(art["ui/Hand"]) { Size = new(Length), Pivot = new(22 / 128f, 12 / 128f) });
}
