using Dornapel.Game.Foundation;

namespace Dornapel.Game.App;

/// <summary>All languages that the game could speak. A save may hold a language's place in the list, so new ones go to its end.</summary>
public sealed partial record LanguageCollection(IReadOnlyList<Language> LanguageList) : IFigures
{
    public static string File => "languages.json";

    /// <summary>Null for an index that stands for no language.</summary>
    public string? CodeAt(int index) => index is 32 or 33 ? "tr" : LanguageList.ElementAtOrDefault(index)?.LanguageCode;

    /// <summary>A language's place in the list, from 1.</summary>
    public int IdOf(string code) => LanguageList.TakeWhile(language => language.LanguageCode != code).Count() + 1;

    public IEnumerable<string> Faults()
    {
        if (LanguageList is not [{ LanguageCode: LocalizationManager.DefaultLanguageCode }, ..]) yield return "English must come first.";
        foreach (var same in LanguageList.GroupBy(language => language.LanguageCode).Where(same => same.Count() > 1))
            yield return $"the code {same.Key} stands twice. Give each language its own.";
    }
}
