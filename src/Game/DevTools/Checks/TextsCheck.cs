/*
 * Looks up the texts that goals and levels ask for, and tests whether the typeface can write those
 * of the levels. The check of all assets goes through the goals first, and then hands each file
 * from LevelFiles to the private FindFaults, with one lettering and one set of texts for them all.
 * The public overload for a single level takes the same path without the goals. LevelFiles and
 * ReadOrNull decide which levels take part.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play.Lessons;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Checks that every text that a level shows exists, and that the typeface has its letters.</summary>
public sealed class TextsCheck : IAssetCheck
{
    private const string TextsFile = "texts/English.json";
    private const string FontFile = "font/Sugar-Bold.ttf";

    public IEnumerable<Fault> FindFaults(AssetFiles assets)
    {
        using var lettering = new Lettering(assets.PathOf(FontFile));
        var texts = new Texts(assets.Read(TextsFile), Log.Silent);
        foreach (var goal in Enum.GetValues<Match3TargetItemEnum>().Where(goal => goal != Match3TargetItemEnum.None))
        {
            string[] keys = [Match3MultiLanguageHelper.GetSingularTargetKey(goal), Match3MultiLanguageHelper.GetPluralTargetKey(goal)];
            foreach (var key in keys)
                if (!texts.Has(key)) yield return Fault.MissingText($"the goal {goal}", key);
        }

        foreach (var file in LevelFiles(assets))
            foreach (var fault in FindFaults(new(file, assets.Read(file)), texts, lettering)) yield return fault;
    }

    /// <summary>The faults in the texts of one level.</summary>
    public static IReadOnlyList<Fault> FindFaults(AssetFiles assets, LevelText file)
    {
        using var lettering = new Lettering(assets.PathOf(FontFile));
        // The private method is lazy and uses the lettering while it runs, so the list must be
        // filled before the lettering is disposed on return.
        return [.. FindFaults(file, new(assets.Read(TextsFile), Log.Silent), lettering)];
    }

    private static IEnumerable<Fault> FindFaults(LevelText file, Texts texts, Lettering lettering)
    {
        if (ReadOrNull(file.Read) is not { } level) yield break;
        var lessonKeys = level.tutorialBaseData.SelectMany(TutorialViewFactory.Create)
            .Select(step => step.bubbleTranslationKey).Where(key => key != "").ToList();
        foreach (var key in lessonKeys.Where(key => !texts.Has(key)))
            yield return Fault.MissingText($"{file.Name}: lesson", key);
        // Line breaks become spaces, so that the typeface isn't asked for a letter that only ends
        // a line.
        var lessonTexts = lessonKeys.Select(key => texts[key].ToString().Replace('\n', ' '));
        var card = level.candyInfoData;
        foreach (var text in lessonTexts.Append(card.headerText).Append(card.descText))
            if (!lettering.CanWrite(text)) yield return $"{file.Name}: the typeface lacks a letter of \"{text}\". Write it in another way.";
    }

    /// <summary>
    /// Takes only files whose whole name is digits: "levels/12.json" counts, but "levels/12b.json"
    /// and "levels/old/3.json" don't.
    /// </summary>
    internal static IEnumerable<string> LevelFiles(AssetFiles assets) =>
        assets.Find("levels", ".json").Where(file => file["levels/".Length..^".json".Length].All(char.IsAsciiDigit));

    // Another check reports levels that can't be read.
    internal static CandyLevelData? ReadOrNull(Func<CandyLevelData> read)
    {
        // Only a BrokenLevelException becomes null. Other exceptions reach the caller.
        try
        {
            return read();
        }
        catch (BrokenLevelException)
        {
            return null;
        }
    }
}
