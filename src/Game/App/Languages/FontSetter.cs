using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.App;

/// <summary>Loads the extra typeface of a language whose script the game's own typeface lacks.</summary>
public sealed class FontSetter(Lettering lettering, AssetFiles assets, Log log)
{
    /// <summary>Returns the file of a language's extra typeface, or null if the language uses the game's own.</summary>
    public string? GetCurrentFont(Language? language) => language?.Font is { } font ? assets.PathOf(font) : null;

    public void SetFont(Language? language)
    {
        if (GetCurrentFont(language) is not { } file) return;
        var isLoaded = lettering.BorrowFrom(file);
        if (!isLoaded) log.Warn($"The typeface {language!.Font} of {language.Name} is missing or broken");
    }
}
