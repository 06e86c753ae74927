using System.Numerics;
using Dornapel.Platform.Input;

namespace Dornapel.Platform.Interface;

/// <summary>The current press, in surface units.</summary>
public readonly record struct Touch(Vector2 Start, Vector2 Place, KeyModifiers Held = KeyModifiers.None)
{
    /// <summary>A shorter distance doesn't count as a move, because nobody holds quite still.</summary>
    private const float MinMove = 16;

    /// <summary>The way that the finger has gone since the press began.</summary>
    public Vector2 Way => Place - Start;

    public bool HasMoved => Way.Length() > MinMove;

    /// <summary>Whether the finger has moved, and more along this direction than across it.</summary>
    public bool HasMovedAlong(bool vertical)
    {
        var isVertical = MathF.Abs(Way.Y) >= MathF.Abs(Way.X);
        return HasMoved && isVertical == vertical;
    }
}
