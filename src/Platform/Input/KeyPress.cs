namespace Dornapel.Platform.Input;

/// <summary>A key was pressed, or was held long enough to repeat.</summary>
public readonly record struct KeyPress(Key Key, KeyModifiers Modifiers = KeyModifiers.None, bool IsRepeat = false)
{
    /// <summary>Whether this is a shortcut such as "copy": the key with <see cref="KeyModifiers.Control"/> and no other modifier.</summary>
    public bool IsShortcut(Key key) => Key == key && Modifiers == KeyModifiers.Control;
}
