using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>An entry in the overview of keys.</summary>
/// <param name="Group">The index of the list that shows the entry.</param>
/// <param name="shortCutValue">The modifier, if there is one, and then the key.</param>
/// <param name="Run">Null for input that is handled elsewhere, such as in fields or by the mouse.</param>
public sealed record LevelEditorShortcutInformationData(
    int Group, string[] shortCutValue, Words shortCutInformation, string? Icon = null, Action? Run = null)
{
    private KeyModifiers Modifiers =>
        shortCutValue[0] switch { "Ctrl" => KeyModifiers.Control, "Shift" => KeyModifiers.Shift, _ => KeyModifiers.None };

    public bool Matches(KeyPress key)
    {
        if (key.Modifiers != Modifiers) return false;
        var name = ShortcutManager.GetPressedNumber(key) is { } number ? $"{number}" : $"{key.Key}";
        return name == shortCutValue[^1];
    }
}
