using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Storage;

namespace Dornapel.Tests;

/// <summary>The tests' own copies of what designers often change, such as the days of events: the files in tests/Figures.</summary>
internal static class TestFigures
{
    private static readonly AssetFiles Files = new(Path.Combine(AppContext.BaseDirectory, "Figures"));

    public static string? Read(string name) => Files.ReadIfThere(name);

    /// <summary>Lets a scene read these figures, and returns the scene.</summary>
    public static SmallScene GiveTo(SmallScene scene)
    {
        if (scene is UiScene ui) ui.Figures = Read;
        return scene;
    }
}
