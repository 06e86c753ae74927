using System.Text.Json;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Editor;

/// <summary>
/// Who works here. The default profile saves into the game itself; any other has a folder of its own, whose levels come before the
/// game's.
/// </summary>
public sealed class LevelEditorProfilesManager
{
    public const string DefaultName = "Default";
    public const string LevelEditorPrefsDataSaveKey = "LevelEditorPrefsData";

    private const string NamesKey = "LevelEditorProfiles";

    public string Current { get; private set; }

    public IReadOnlyList<string> Names => [DefaultName, .. (store.Get(NamesKey) ?? "").Split('\n').Where(IsName)];

    private readonly Preferences store;

    public LevelEditorProfilesManager(Preferences store, Log log)
    {
        this.store = store;
        Current = DefaultName;
        try
        {
            if (store.Get(LevelEditorPrefsDataSaveKey) is not { Length: > 0 } text) OnSelectProfile(DefaultName);
            else if (JsonSerializer.Deserialize<LevelEditorPrefsData>(text)?.currentSelectedProfileName is { } name && Names.Contains(name))
                Current = name;
        }
        catch (JsonException fault)
        {
            log.Warn($"The editor has forgotten who worked here: {fault.Message}");
        }
    }

    /// <summary>It becomes the name of a folder.</summary>
    public static bool IsName(string name) =>
        name.Length is > 0 and <= 24 && name == name.Trim()
            && name.All(letter => char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '_');

    /// <summary>Its folder among the editor's files; null for the default profile.</summary>
    public string? GetCurrentLevelExportPath() => Current == DefaultName ? null : $"profiles/{Current}/";

    public void OnSelectProfile(string name)
    {
        Current = Names.Contains(name) ? name : DefaultName;
        store.Set(LevelEditorPrefsDataSaveKey, JsonSerializer.Serialize(new LevelEditorPrefsData(name)));
    }

    /// <summary>False when the name won't do, or is taken: on some disks, large and small letters are the same.</summary>
    public bool TryToCreateProfile(string name)
    {
        if (!IsName(name) || Names.Contains(name, StringComparer.OrdinalIgnoreCase)) return false;
        store.Set(NamesKey, string.Join('\n', Names.Skip(1).Append(name)));
        OnSelectProfile(name);
        return true;
    }

    private sealed record LevelEditorPrefsData(string? currentSelectedProfileName);
}
