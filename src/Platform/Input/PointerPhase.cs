namespace Dornapel.Platform.Input;

public enum PointerPhase
{
    Down,
    Move,
    Up,

    /// <summary>The pointer is gone: let go of what it held or hovered over, without a click.</summary>
    Cancel,
}
