using Dornapel.Platform.Input;

namespace Dornapel.Platform.Interface;

/// <summary>Swallows presses, also those by Enter and Space. Unlike other things that cover, it lets the player type behind it.</summary>
public sealed class PressShield : Control
{
    protected internal override bool Take(KeyPress key) => key.Key is Key.Enter or Key.Space;
}
