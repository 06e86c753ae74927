namespace Dornapel.Platform.Scene;

/// <summary>A rectangle with round corners that a <see cref="Dim"/> leaves bright.</summary>
public readonly record struct Hole(float X, float Y, float Width, float Height, float Corner = 0);
