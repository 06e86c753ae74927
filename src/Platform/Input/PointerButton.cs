namespace Dornapel.Platform.Input;

public enum PointerButton
{
    None,

    /// <summary>The main button of a mouse, and every finger.</summary>
    Left,
    Middle,
    Right,
}
