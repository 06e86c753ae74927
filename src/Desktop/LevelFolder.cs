using System.Globalization;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>The levels and clips that come with the game, from its assets.</summary>
internal static class LevelFolder
{
    public static LoadLevelFromScriptable Open(Log log)
    {
        var folder = Path.Combine(AssetFolder.Find(), "levels");
        return new(ReadIfThere, log);

        string? ReadIfThere(string name)
        {
            var path = Path.Combine(folder, name);
            return File.Exists(path) ? File.ReadAllText(path) : null;
        }
    }

    /// <summary>Finds the level that the command line names. <c>12</c> and <c>assets/levels/12.json</c> are the same level.</summary>
    /// <exception cref="BrokenLevelException">There is no such level.</exception>
    public static LevelText Find(string level)
    {
        var folder = Path.Combine(AssetFolder.Find(), "levels");
        var name = Path.GetDirectoryName(Path.GetFullPath(level)) == folder ? Path.GetFileNameWithoutExtension(level) : level;
        if (int.TryParse(name, NumberStyles.None, CultureInfo.InvariantCulture, out var number))
        {
            var file = Path.Combine(folder, $"{number}.json");
            return File.Exists(file)
                ? new($"levels/{number}.json", File.ReadAllText(file), number)
                : throw new BrokenLevelException($"level {number}", ["there is no level of that number."]);
        }
        return File.Exists(level)
            ? new(level, File.ReadAllText(level))
            : throw new BrokenLevelException(level, ["there is no such file. Name a level's number or its file."]);
    }

    /// <summary>Reads a level that was given on the command line, and applies the designers' table of moves to it.</summary>
    /// <exception cref="BrokenLevelException">There is no such level, or it can't be played.</exception>
    public static CandyLevelData Read(string level, Log log)
    {
        var file = Find(level);
        var data = file.Read();
        LevelMovesHandler.Apply(new(AssetFolder.Find()), data, file.Number, log);
        return data;
    }

    public static ClipLibrary ReadClips(Log log) => ClipLibrary.Load(new(AssetFolder.Find()), log);
}
