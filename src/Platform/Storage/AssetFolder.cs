namespace Dornapel.Platform.Storage;

/// <summary>What the game brings along: pictures, sounds, levels, texts.</summary>
public static class AssetFolder
{
    /// <summary>Beside the program, or above it while it lies in the project where it was built.</summary>
    public static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
            if (Path.Combine(folder, "assets") is var assets && Directory.Exists(assets)) return assets;
        throw new DirectoryNotFoundException("The game's assets folder is missing: it belongs beside the program.");
    }
}
