using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools.Checks;

/// <summary>The game's typeface has every letter that levels show.</summary>
public sealed class TextsCheck : IAssetCheck
{
    public IEnumerable<string> FindFaults(AssetFiles assets)
    {
        using var lettering = new Lettering(assets.PathOf("font/Sugar-Bold.ttf"));
        foreach (var file in assets.Find("levels", ".json").Where(file => char.IsDigit(Path.GetFileName(file)[0])))
        {
            if (Read(file, assets) is not { } news) continue;
            foreach (var text in (string[])[news.headerText, news.descText])
                if (!lettering.CanWrite(text)) yield return $"{file}: candyInfoData: the typeface lacks a letter of \"{text}\". Write it in another way.";
        }
    }

    // What can't be read at all is another check's business.
    private static CandyInfoData? Read(string file, AssetFiles assets)
    {
        try
        {
            return LevelReader.Read(file, assets.Read(file)).candyInfoData;
        }
        catch (BrokenLevelException)
        {
            return null;
        }
    }
}
