using System.Numerics;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>A glint that travels once over a star or a coin, from one point of it to another.</summary>
public sealed class StarShineHandler(Node shineToMove, Vector2 startPos, Vector2 endPos, double timeToReach, double delayBeforeStart = 0)
{
    public event Action? ActionOnShineEnd;

    private Motion? moving;

    /// <summary>Moves the glint once. If it is already moving, it starts again.</summary>
    public void StartShineMove()
    {
        moving?.Stop();
        shineToMove.Place = startPos;
        moving = shineToMove.Begin().Wait(delayBeforeStart).MoveTo(endPos.X, endPos.Y, timeToReach).Then(() => ActionOnShineEnd?.Invoke());
    }
}
