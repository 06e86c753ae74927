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
        return new(name => Path.Combine(folder, name) is var path && File.Exists(path) ? File.ReadAllText(path) : null, log);
    }

    /// <summary>Reads what somebody names on the command line: a number, or a file of their own.</summary>
    /// <exception cref="BrokenLevelException">There is no such level, or it can't be played.</exception>
    public static CandyLevelData Read(string level, Log log)
    {
        if (int.TryParse(level, NumberStyles.None, CultureInfo.InvariantCulture, out var number))
        {
            var data = Open(log).GetLevel(number)
                ?? throw new BrokenLevelException($"level {number}", ["there is no level of that number."]);
            var moves = new LevelMovesHandler(log);
            moves.ReadDataFromString(new AssetFiles(AssetFolder.Find()).ReadIfThere($"data/{LevelMoveData.File}"));
            data.totalMoves = moves.GetLevelMoveData(number) ?? data.totalMoves;
            return data;
        }
        return File.Exists(level)
            ? LevelReader.Read(level, File.ReadAllText(level))
            : throw new BrokenLevelException(level, ["there is no such file. Name a level's number or its file."]);
    }

    public static ClipLibrary ReadClips(Log log) => ClipLibrary.Load(new(AssetFolder.Find()), log);
}
