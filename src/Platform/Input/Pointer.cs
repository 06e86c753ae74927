using System.Numerics;

namespace Dornapel.Platform.Input;

/// <summary>
/// An event of the mouse or a finger. <paramref name="Place"/> is in surface units, so it means the same in every window. The mouse counts
/// as finger 0. A move with <see cref="PointerButton.None"/> comes from a mouse without a pressed button.
/// </summary>
public readonly record struct Pointer(
    PointerPhase Phase, Vector2 Place, int Finger = 0, PointerButton Button = PointerButton.Left, KeyModifiers Held = KeyModifiers.None);
