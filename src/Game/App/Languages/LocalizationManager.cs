using Dornapel.Game.PlayerData;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.App;

/// <summary>Chooses the game's language. Each language has one table, and falls back to English for missing texts.</summary>
/// <param name="labelTexts">The texts that the labels show.</param>
public sealed partial class LocalizationManager(
    GameRoot game, Texts labelTexts, LanguageCollection languageCollection, AssetFiles assets, FontSetter? fonts = null)
{
    public const string DefaultLanguageCode = "en";
    public const string LanguageKey = "Language";

    public string ActiveLanguage { get; private set; } = DefaultLanguageCode;

    private readonly Dictionary<string, Translation?> _translationDict = [];

    /// <summary>The languages that the player can choose, which are those with a readable table.</summary>
    public List<Language> GetLanguages()
    {
        LoadAllPartialTranslations();
        return [.. languageCollection.LanguageList.Where(language => IsTranslationLoadedForLanguage(language.LanguageCode))];
    }

    /// <summary>Reads the tables of all languages, and returns whether there is any.</summary>
    public bool LoadAllPartialTranslations()
    {
        var tableCount = languageCollection.LanguageList.Count(language => GetTranslation(language.LanguageCode) is not null);
        return tableCount > 0;
    }

    public bool IsTranslationLoadedForLanguage(string code) => _translationDict.GetValueOrDefault(code) is not null;

    public Language? GetLanguage(string code, bool fallbackDefault = false) =>
        languageCollection.LanguageList.FirstOrDefault(language => language.LanguageCode == code)
        ?? (fallbackDefault ? GetLanguage(DefaultLanguageCode) : null);

    /// <summary>The player's choice. Without one, the first of the system's languages that the game has.</summary>
    public string GetApplicationLanguageCode()
    {
        var stored = ReadStoredChoice();
        if (stored is not null && GetTranslation(stored) is not null) return stored;
        // Only warns, and keeps the stored choice, because a later version may have the table again.
        if (stored is not null) game.Log.Warn($"The saved game asks for the language \"{stored}\", which this game does not speak");
        var systemLanguages = game.Options.Outside.Locales
            .SelectMany(locale => languageCollection.LanguageList.Where(language => language.SystemCode == locale.Language));
        var firstWithTable = systemLanguages.FirstOrDefault(language => GetTranslation(language.LanguageCode) is not null);
        return firstWithTable?.LanguageCode ?? DefaultLanguageCode;
    }

    public void LoadCurrentSelectedLanguage() => SetActiveLanguage(GetApplicationLanguageCode());

    /// <summary>Stores the player's choice, and updates every label.</summary>
    /// <returns>False if the language has no table. Then nothing changes.</returns>
    public bool ChangeLanguage(string code)
    {
        if (GetTranslation(code) is null) return false;
        game.SPrefs.InOneWrite(() =>
        {
            game.SPrefs.SetString(LanguageKey, code);
            game.Preferences.Set(DBKeys.currntLangaugeId, $"{languageCollection.IdOf(code)}");
        });
        SetActiveLanguage(code);
        return true;
    }

    /// <summary>Returns a language's table, which is read at the first call. Null if there is none that can be used.</summary>
    public Translation? GetTranslation(string code)
    {
        if (_translationDict.TryGetValue(code, out var known)) return known;
        var translation = LoadPartialTranslation(code);
        _translationDict[code] = translation;
        return translation;
    }

    /// <summary>Returns the code of the language that the player chose, or null if they haven't chosen one.</summary>
    private string? ReadStoredChoice()
    {
        // A language's index, which is used only if no code is stored. 0 stands for no choice.
        var index = game.SPrefs.GetInt(DBKeys.MultiLagSelect);
        if (game.SPrefs.HasKey(LanguageKey)) return game.SPrefs.GetString(LanguageKey);
        if (index == 0) return null;
        // No language has this code, so the caller warns about it.
        var codeOfUnknownIndex = $"number {index}";
        return languageCollection.CodeAt(index) ?? codeOfUnknownIndex;
    }

    private void SetActiveLanguage(string code)
    {
        if (code == ActiveLanguage) return;
        ActiveLanguage = code;
        game.Log.Debug($"CurrentLangue: {code}");
        fonts?.SetFont(GetLanguage(code));
        labelTexts.Use(TableOf(code));
        game.Vexo_GameDelegates.Raise_OnMultiLanguageChange();
    }

    private Dictionary<string, string> TableOf(string code)
    {
        var table = new Dictionary<string, string>();
        foreach (var translation in new[] { GetTranslation(DefaultLanguageCode), GetTranslation(code) }.OfType<Translation>())
            foreach (var (key, text) in translation.KeyValueList) table[key] = text;
        return table;
    }

    private Translation? LoadPartialTranslation(string code)
    {
        if (GetLanguage(code) is not { } language || assets.ReadIfThere(language.Table) is not { } json) return null;
        var translation = new Translation(json);
        foreach (var fault in translation.Faults) game.Log.Error($"{language.Table}: {fault}");
        return translation.KeyCount > 0 ? translation : null;
    }
}
