using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>Reads the descriptions of the episodes from their pack.</summary>
internal static class AssetBundleSOAssetLoader
{
    /// <summary>Returns null if a description is missing, or if a portrait isn't a plain name.</summary>
    public static CharactersInfoHolder? ReadCharacterInfo(AssetFiles? folder) =>
        Figures.FromJson<CharactersInfoHolder>(folder?.ReadIfThere(CharactersInfoHolder.File), out _) is { } info
        && info.AllEpisodesDetails.All(one =>
            one is not null && (one.CharacterSprite + one.CharacterFinishSprite).All(char.IsLetterOrDigit))
        && !info.Faults().Any() ? info : null;

    public static string[] FaultsOf(AssetFiles folder) => ReadCharacterInfo(folder) is null ? ["The descriptions can't be read."] : [];
}
