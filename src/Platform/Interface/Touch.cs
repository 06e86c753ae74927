using System.Numerics;
using Dornapel.Platform.Input;

namespace Dornapel.Platform.Interface;

/// <summary>A press that is going on, in surface units.</summary>
public readonly record struct Touch(Vector2 Start, Vector2 Place, KeyModifiers Held = KeyModifiers.None)
{
    /// <summary>A finger that moved less has not moved: nobody holds quite still.</summary>
    private const float Tremble = 16;

    public Vector2 Way => Place - Start;

    public bool HasMoved => Way.Length() > Tremble;

    /// <summary>It has moved, and more along this direction than across it.</summary>
    public bool HasMovedAlong(bool vertical) => HasMoved && (MathF.Abs(Way.Y) >= MathF.Abs(Way.X)) == vertical;
}
