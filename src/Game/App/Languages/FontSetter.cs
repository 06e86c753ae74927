using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.App;

/// <summary>Gives a language whose script the game's typeface lacks the typeface that its line in the list names.</summary>
public sealed class FontSetter(Lettering lettering, AssetFiles assets, Log log)
{
    /// <summary>Null for the game's own.</summary>
    public string? GetCurrentFont(Language? language) => language?.Font is { } font ? assets.PathOf(font) : null;

    public void SetFont(Language? language)
    {
        if (GetCurrentFont(language) is { } file && !lettering.BorrowFrom(file))
            log.Warn($"The typeface {language!.Font} of {language.Name} is missing or broken");
    }
}
