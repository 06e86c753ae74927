namespace Dornapel.Platform.Input;

public enum PointerPhase
{
    Down,
    Move,
    Up,

    /// <summary>The pointer is gone. Release whatever it held, without a click.</summary>
    Cancel,
}
