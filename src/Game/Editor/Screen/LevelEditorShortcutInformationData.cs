using Dornapel.Platform.Input;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>A line of the overview of keys.</summary>
/// <param name="Group">The list that it stands in.</param>
/// <param name="shortCutValue">What is held, and last what is pressed.</param>
/// <param name="Run">Null for what others answer to: fields and the mouse.</param>
public sealed record LevelEditorShortcutInformationData(
    int Group, string[] shortCutValue, Words shortCutInformation, string? Icon = null, Action? Run = null)
{
    private KeyModifiers Held =>
        shortCutValue[0] switch { "Ctrl" => KeyModifiers.Control, "Shift" => KeyModifiers.Shift, _ => KeyModifiers.None };

    public bool Matches(KeyPress key) => key.Modifiers == Held
        && (ShortcutManager.GetPressedNumber(key) is { } number ? $"{number}" : $"{key.Key}") == shortCutValue[^1];
}
