using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play.Lessons;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>Every text that a level shows is there, and the game's typeface has its letters.</summary>
public sealed class TextsCheck : IAssetCheck
{
    private const string TextsFile = "texts/English.json";

    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        using var lettering = new Lettering(assets.PathOf("font/Sugar-Bold.ttf"));
        var texts = new Texts(assets.Read(TextsFile), Log.Silent);
        foreach (var goal in Enum.GetValues<Match3TargetItemEnum>().Where(goal => goal != Match3TargetItemEnum.None))
            foreach (var key in (string[])[Match3MultiLanguageHelper.GetSingularTargetKey(goal), Match3MultiLanguageHelper.GetPluralTargetKey(goal)])
                if (!texts.Has(key)) yield return $"{TextsFile}: the goal {goal} has no name. Write it under {key}.";
        foreach (var file in assets.Find("levels", ".json").Where(file => char.IsDigit(Path.GetFileName(file)[0])))
        {
            if (Read(file, assets) is not { } level) continue;
            var lesson = level.tutorialBaseData.SelectMany(TutorialModel.Read).Select(step => step.Text).Where(key => key != "").ToList();
            foreach (var key in lesson.Where(key => !texts.Has(key)))
                yield return $"{file}: lesson: the text {key} is missing. Write it into {TextsFile}.";
            foreach (var text in lesson.Select(key => texts[key].ToString().Replace('\n', ' ')).Append(level.candyInfoData.headerText).Append(level.candyInfoData.descText))
                if (!lettering.CanWrite(text)) yield return $"{file}: the typeface lacks a letter of \"{text}\". Write it in another way.";
        }
    }

    // What can't be read at all is another check's business.
    private static CandyLevelData? Read(string file, AssetFiles assets)
    {
        try
        {
            return LevelReader.Read(file, assets.Read(file));
        }
        catch (BrokenLevelException)
        {
            return null;
        }
    }
}
