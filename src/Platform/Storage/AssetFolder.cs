namespace Dornapel.Platform.Storage;

/// <summary>The folder of the game's pictures, sounds, levels and texts.</summary>
public static class AssetFolder
{
    /// <summary>Finds the folder beside the program, or above it if the program runs inside the project.</summary>
    public static string Find()
    {
        for (var folder = AppContext.BaseDirectory; folder is not null; folder = Path.GetDirectoryName(folder))
        {
            var assets = Path.Combine(folder, "assets");
            if (Directory.Exists(assets)) return assets;
        }
        throw new DirectoryNotFoundException("The game's assets folder is missing: it belongs beside the program.");
    }
}
