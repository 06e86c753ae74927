using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>All languages that the game knows. A save may contain a language's index, so new languages must be added at the end.</summary>
public sealed partial record LanguageCollection(IReadOnlyList<Language> LanguageList) : IFigures
{
    public static string File => "languages.json";

    /// <summary>Returns the language code at an index, or null if there is none. In saves, 32 and 33 also stand for Turkish.</summary>
    public string? CodeAt(int index) => index is 32 or 33 ? "tr" : LanguageList.ElementAtOrDefault(index)?.LanguageCode;

    /// <summary>The number that the preferences store for a language. It is one more than the index in saves.</summary>
    public int IdOf(string code) => LanguageList.TakeWhile(language => language.LanguageCode != code).Count() + 1;

    public IEnumerable<string> Faults()
    {
        if (LanguageList is not [{ LanguageCode: LocalizationManager.DefaultLanguageCode }, ..]) yield return "English must come first.";
        foreach (var same in LanguageList.GroupBy(language => language.LanguageCode).Where(same => same.Count() > 1))
            yield return $"the code {same.Key} stands twice. Give each language its own.";
    }
}
