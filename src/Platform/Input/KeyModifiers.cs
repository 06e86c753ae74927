namespace Dornapel.Platform.Input;

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,

    /// <summary>The modifier for shortcuts: Control, or Command on a Mac.</summary>
    Control = 2,
    Alt = 4,
}
