using System.Numerics;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>An arrow that bobs above or below its target: a square of the board, or another part of the play screen.</summary>
internal sealed class TutorialArrowHandler : Sprite
{
    private const float BobHeight = 25;

    /// <summary>-1 if the arrow is above its target, and 1 if it is below.</summary>
    private readonly int side;

    public TutorialArrowHandler(Gallery art, Vector2 targetMiddle, float targetHeight, bool pointsDown) : base(art["ui/Arrow"])
    {
        side = pointsDown ? -1 : 1;
        Size = new(150);
        // The picture points right, and a positive turn is counter-clockwise.
        Turn = side * 90;
        SetArrowPosition(targetMiddle, targetHeight);
    }

    public void StartBobbing() =>
        Begin().MoveBy(0, side * BobHeight, 0.5, AutoEase.Linear).Then().MoveBy(0, -side * BobHeight, 0.5, AutoEase.Linear).Loop();

    private void SetArrowPosition(Vector2 targetMiddle, float targetHeight) =>
        Place = targetMiddle + new Vector2(0, side * (targetHeight / 2 + 70));
}
