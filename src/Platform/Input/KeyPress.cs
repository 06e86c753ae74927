namespace Dornapel.Platform.Input;

/// <summary>A key went down, or stayed down long enough to repeat.</summary>
public readonly record struct KeyPress(Key Key, KeyModifiers Modifiers = KeyModifiers.None, bool IsRepeat = false)
{
    /// <summary>Is this, say, "copy": the key together with the control key (the command key on a Mac) and nothing else?</summary>
    public bool IsShortcut(Key key) => Key == key && Modifiers == KeyModifiers.Control;
}
