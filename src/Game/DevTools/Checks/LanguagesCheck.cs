/*
 * Goes through the tables of texts one by one, then through the help topics, whose questions,
 * answers and headings must be keys of the English table. Each table is matched with its language,
 * tried against the typeface, and compared text by text with English. Placeholders are compared as
 * sorted sets, so a translation may reorder or repeat them: "{1}, {0}, {1}" agrees with "{0} {1}".
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>
/// Checks that every table of texts can be read, belongs to a language in the list, has the placeholders of the English table, and needs
/// only letters of the typeface. <see cref="MissingTexts"/> finds missing texts.
/// </summary>
public sealed class LanguagesCheck : IAssetCheck
{
    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        var languages = new Figures(name => assets.ReadIfThere($"data/{name}"), Log.Silent).Read<LanguageCollection>();
        // Without an English table this is empty. The translations then have nothing to be
        // compared with, but every key of the help topics is reported as missing.
        var english = new Translation(assets.ReadIfThere("texts/English.json") ?? "{}").KeyValueList;
        foreach (var file in assets.Find("texts", ".json"))
        {
            // Each table gets a lettering of its own, so that the font set for one language
            // doesn't carry over to the next.
            using var lettering = Session.ReadLettering();
            var language = languages?.LanguageList.FirstOrDefault(language => language.Table == file);
            new FontSetter(lettering, assets, Log.Silent).SetFont(language);
            // If the list of languages itself can't be read, no table has a language, and a fault
            // for each would only hide the cause.
            if (languages is not null && language is null)
                yield return $"{file}: no language has this name. Add it to data/{LanguageCollection.File}.";
            var table = new Translation(assets.Read(file));
            foreach (var fault in table.Faults) yield return $"{file}: {fault}";
            // In another script, the typeface may lack every letter.
            var unwritable = table.KeyValueList.Where(text => !lettering.CanWrite(text.Value.Replace('\n', ' ')))
                .Select(text => text.Key).ToList();
            if (unwritable.Count > 0)
                yield return $"{file}: the typeface lacks some letters, for example of {string.Join(", ", unwritable.Take(9))}. "
                    + $"Write them in another way, or name the language's \"font\" in data/{LanguageCollection.File}.";
            foreach (var (key, text) in table.KeyValueList)
            {
                english.TryGetValue(key, out var original);
                if (Words.HasBrokenMark(text))
                {
                    yield return $"{file}: {key} shows its marks to the player: \"{text.Replace('\n', ' ')}\". "
                        + "Write them as in [[name]], {0}, {count:one|many} or <b>word</b>.";
                    // The checks below read the marks, so they would draw wrong conclusions from a
                    // broken text.
                    continue;
                }
                // A broken text in English is reported by itself, and can't be an example for the others.
                if (original is not null && !Words.HasBrokenMark(original) && PlaceholdersIn(text) != PlaceholdersIn(original))
                    yield return $"{file}: {key} names {PlaceholdersIn(text)}, but the game fills in {PlaceholdersIn(original)}. "
                        + "Write it as in English.";
                // CountsIn gives bare names, so the brackets are trimmed here: "[[name]]" becomes
                // "name" and "{0}" becomes "0". English decides which values are filled in; a key
                // that English lacks is judged by its own text.
                var filledInNames = Words.ValuesIn(original ?? text).Select(placeholder => placeholder.Trim('[', ']', '{', '}')).ToList();
                foreach (var countName in Words.CountsIn(text).Where(name => !filledInNames.Contains(name)))
                    yield return $"{file}: {key} chooses its plural by {countName}, which the game does not fill in.";
                // Split gives one piece more than there are marks, so "<b>word" has 2 pieces
                // against 1. Only the numbers are compared, not the order of the marks.
                if (text.Split("<b>").Length != text.Split("</b>").Length) yield return $"{file}: {key}: every <b> needs its </b>.";
            }
        }

        if (assets.ReadIfThere($"data/{HelpFeature.File}") is not { } help) yield break;
        const string helpFile = $"data/{HelpFeature.File}";
        // The reader reports through a callback, which can't yield. Its lines are collected here
        // and handed on once the topics and their keys have been gone through.
        var faults = new List<Fault>();
        var topics = new Vexo_FAQReader(help, new Log((_, line) => faults.Add($"{helpFile}: {line}"))).Topics;
        var keys = topics
            .SelectMany(topic => topic.Questions.SelectMany(pair => new[] { pair.Question, pair.Answer }).Append(topic.Heading));
        faults.AddRange(keys.Where(key => !english.ContainsKey(key)).Select(key => Fault.MissingText(helpFile, key)));
        foreach (var fault in faults) yield return fault;
    }

    // The placeholders as they are written, such as {0} or [[name]].
    private static string PlaceholdersIn(string text) =>
        Words.ValuesIn(text).Distinct().Order(StringComparer.Ordinal).ToList() is { Count: > 0 } names
            ? string.Join(" ", names)
            : "no value";
}
