using System.Numerics;

namespace Dornapel.Platform.Interface;

/// <summary>The free space along four edges. A single number sets all four.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom)
{
    /// <summary>Left plus right, and top plus bottom.</summary>
    public Vector2 Sum => new(Left + Right, Top + Bottom);

    public Edges(float leftAndRight, float topAndBottom) : this(leftAndRight, topAndBottom, leftAndRight, topAndBottom)
    {
    }

    public static implicit operator Edges(float all) => new(all, all);
}
