using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>A hand that shows a move. Its place is the tip of its finger.</summary>
internal abstract class TutorialHand : Node
{
    /// <summary>The height of the hand below the finger tip.</summary>
    public const float Length = 190;

    protected Sprite AddHand(Gallery art) => Add(new Sprite(art["ui/Hand"]) { Size = new(Length), Pivot = new(22 / 128f, 12 / 128f) });
}
