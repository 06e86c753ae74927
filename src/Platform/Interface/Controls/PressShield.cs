using System.Numerics;
using Dornapel.Platform.Input;

namespace Dornapel.Platform.Interface;

/// <summary>Swallows presses, also those by Enter and Space. Unlike other things that cover, it lets the player type behind it.</summary>
/// <param name="only">Asked for a place of the surface, and for null for a key: whether it is swallowed there. Without it all are.</param>
public sealed class PressShield(Func<Vector2?, bool>? only = null) : Control
{
    public override bool Covers(Vector2 surface) => base.Covers(surface) && only?.Invoke(surface) != false;

    protected internal override bool Take(KeyPress key) => key.Key is Key.Enter or Key.Space && only?.Invoke(null) != false;
}
