using Dornapel.Game.Foundation;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Home;

/// <summary>Reads the descriptions of the episodes from their pack.</summary>
internal static class AssetBundleSOAssetLoader
{
    /// <summary>Returns null if a description is missing or has a fault.</summary>
    public static CharactersInfoHolder? ReadCharacterInfo(AssetFiles? folder)
    {
        var info = Figures.FromJson<CharactersInfoHolder>(folder?.ReadIfThere(CharactersInfoHolder.File), out _);
        if (info is null || !info.AllEpisodesDetails.All(HasPlainPortraits)) return null;
        return info.Faults().Any() ? null : info;
    }

    // The names come from a download, and become parts of paths. So they may have only letters and digits.
    private static bool HasPlainPortraits(CharactersInfoHolder.EpisodeDetails? details) =>
        details is not null && (details.CharacterSprite + details.CharacterFinishSprite).All(char.IsLetterOrDigit);

    public static string[] FaultsOf(AssetFiles folder) => ReadCharacterInfo(folder) is null ? ["The descriptions can't be read."] : [];
}
