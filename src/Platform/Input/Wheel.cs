using System.Numerics;

namespace Dornapel.Platform.Input;

/// <summary>A turn of the mouse wheel, in notches. Right and down are positive.</summary>
public readonly record struct Wheel(Vector2 Place, Vector2 Turn);
