using System.Numerics;

namespace Dornapel.Platform.Input;

/// <summary>
/// Something that a mouse or a finger did. <paramref name="Place"/> is in the units of the surface, so it means the same in every window.
/// The mouse counts as finger 0; a move with <see cref="PointerButton.None"/> is a mouse that only passes over.
/// </summary>
public readonly record struct Pointer(
    PointerPhase Phase, Vector2 Place, int Finger = 0, PointerButton Button = PointerButton.Left, KeyModifiers Held = KeyModifiers.None);
