using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>Reads the descriptions of the episodes from their pack.</summary>
internal static class AssetBundleSOAssetLoader
{
    /// <summary>Returns null if a description is missing, or if a portrait's name has anything but letters and digits.</summary>
    public static CharactersInfoHolder? ReadCharacterInfo(AssetFiles? folder)
    {
        var info = Figures.FromJson<CharactersInfoHolder>(folder?.ReadIfThere(CharactersInfoHolder.File), out _);
        if (info is null || !info.AllEpisodesDetails.All(HasPlainPortraits)) return null;
        return info.Faults().Any() ? null : info;
    }

    private static bool HasPlainPortraits(CharactersInfoHolder.EpisodeDetails? details) =>
        details is not null && (details.CharacterSprite + details.CharacterFinishSprite).All(char.IsLetterOrDigit);

    public static string[] FaultsOf(AssetFiles folder) => ReadCharacterInfo(folder) is null ? ["The descriptions can't be read."] : [];
}
