using System.Text.Json;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Editor;

/// <summary>
/// The designers' profiles. The default profile saves into the game itself. Any other has a folder of its own, whose levels take
/// precedence over the game's.
/// </summary>
public sealed class LevelEditorProfilesManager
{
    public const string DefaultLevelEditorProfile = "Default";
    public const string LevelEditorPrefsDataSaveKey = "LevelEditorPrefsData";

    private const string NamesKey = "LevelEditorProfiles";

    public string CurrentLevelEditorProfile { get; private set; } = DefaultLevelEditorProfile;

    public IReadOnlyList<string> ProfileNameList => [DefaultLevelEditorProfile, .. (store.Get(NamesKey) ?? "").Split('\n').Where(IsName)];

    private readonly Preferences store;

    private string LevelEditorPrefsDataString
    {
        get => store.Get(LevelEditorPrefsDataSaveKey) ?? "";
        set => store.Set(LevelEditorPrefsDataSaveKey, value);
    }

    public LevelEditorProfilesManager(Preferences store, Log log)
    {
        this.store = store;
        InitializeLevelEditorPrefsData(log);
    }

    /// <summary>Whether a profile can have this name, which is also the name of its folder.</summary>
    public static bool IsName(string name) =>
        name.Length is > 0 and <= 24 && name == name.Trim()
            && name.All(letter => char.IsLetterOrDigit(letter) || letter is ' ' or '-' or '_');

    /// <summary>The profile's folder among the editor's files; null for the default profile.</summary>
    public string? GetCurrentLevelExportPath() =>
        CurrentLevelEditorProfile == DefaultLevelEditorProfile ? null : $"profiles/{CurrentLevelEditorProfile}/";

    /// <summary>Switches to a profile, and remembers it for the next start.</summary>
    public void OnSelectProfile(string name)
    {
        CurrentLevelEditorProfile = GetProfileWithName(name);
        SaveLevelEditorPrefsData(new(name));
    }

    /// <summary>Returns false when the name is invalid or taken. Case is ignored, because some disks ignore it too.</summary>
    public bool TryToCreateProfile(string name)
    {
        if (!IsName(name) || ProfileNameList.Contains(name, StringComparer.OrdinalIgnoreCase)) return false;
        var profilesWithoutDefault = ProfileNameList.Skip(1);
        store.Set(NamesKey, string.Join('\n', profilesWithoutDefault.Append(name)));
        OnSelectProfile(name);
        return true;
    }

    /// <summary>Forgets which profile was used last. The profiles and their levels stay.</summary>
    public void ClearPrefs() => LevelEditorPrefsDataString = "";

    private void InitializeLevelEditorPrefsData(Log log)
    {
        try
        {
            var text = LevelEditorPrefsDataString;
            if (text == "") OnSelectProfile(DefaultLevelEditorProfile);
            else if (JsonSerializer.Deserialize<LevelEditorPrefsData>(text)?.currentSelectedProfileName is { } name)
                CurrentLevelEditorProfile = GetProfileWithName(name);
        }
        catch (JsonException fault)
        {
            log.Warn($"The editor's last profile can't be read, so the default one is used: {fault.Message}");
        }
    }

    /// <summary>Returns the name itself, or the default profile's if no profile has this name.</summary>
    private string GetProfileWithName(string name) => ProfileNameList.Contains(name) ? name : DefaultLevelEditorProfile;

    private void SaveLevelEditorPrefsData(LevelEditorPrefsData prefs) => LevelEditorPrefsDataString = JsonSerializer.Serialize(prefs);

    private sealed record LevelEditorPrefsData(string? currentSelectedProfileName);
}
