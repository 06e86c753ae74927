using System.Numerics;

namespace Dornapel.Platform.Input;

/// <summary>
/// The mouse wheel turned over <paramref name="Place"/>. <paramref name="Turn"/> is in notches: right and down are positive.
/// </summary>
public readonly record struct Wheel(Vector2 Place, Vector2 Turn);
