using Dornapel.Platform.Input;

namespace Dornapel.Platform.Interface;

/// <summary>Swallows presses, including Enter and Space. Unlike other covers, it lets the player type behind it.</summary>
public sealed class PressShield : Control
{
    protected internal override bool Take(KeyPress key) => key.Key is Key.Enter or Key.Space;
}
