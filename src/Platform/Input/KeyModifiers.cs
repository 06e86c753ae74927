namespace Dornapel.Platform.Input;

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,

    /// <summary>The key that goes with shortcuts: control, or command on a Mac.</summary>
    Control = 2,
    Alt = 4,
}
