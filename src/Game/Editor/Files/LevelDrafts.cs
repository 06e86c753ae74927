using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>Reads level files for the editor, including levels that can't be played yet, so that they can be mended there.</summary>
public static class LevelDrafts
{
    private static readonly JsonSerializerOptions OnlyKnownKinds = new()
    {
        Converters = { new JsonStringEnumConverter(allowIntegerValues: false) },
    };

    /// <exception cref="BrokenLevelException">Part of the file would be lost, or can't be shown.</exception>
    public static LevelDraft Read(string file, string text)
    {
        var sheet = LevelReader.ReadUnchecked(file, text, out var faults);
        faults = [.. LevelReader.FindUnknownFields(text).Union(faults)];
        if (faults.Count > 0 || !CanBeShown(sheet)) throw new BrokenLevelException(file, [.. faults, .. LevelCheck.FindFaults(sheet)]);
        return new(Tidied(sheet)) { Comment = CommentOf(text), Legend = sheet.legend };
    }

    /// <summary>The comments before the first field of a level's file.</summary>
    public static string CommentOf(string text)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text), new() { CommentHandling = JsonCommentHandling.Allow });
        var lines = new List<string>();
        while (reader.Read() && reader.TokenType is JsonTokenType.Comment or JsonTokenType.StartObject)
            if (reader.TokenType == JsonTokenType.Comment) lines.AddRange(reader.GetComment().Split('\n').Select(line => line.Trim()));
        return string.Join('\n', lines);
    }

    /// <summary>Reads a level in the form that designers write, and ignores its faults.</summary>
    internal static CandyLevelData ReadLetters(string text) => Tidied(LevelReader.ReadUnchecked("", text, out _));

    /// <summary>Copies a level into the editor's own form, because the file format allows several forms of the same level.</summary>
    private static CandyLevelData Tidied(CandyLevelData read)
    {
        var level = read.Copy();
        // Adds a hole for each missing square, and sorts the squares.
        new CandyBoard(level).SetGrid(level.boardWidth, level.boardHeight);
        foreach (var square in level.BaseSquares)
        {
            // Gives every square a record for its sweet, even if it has none.
            square.Drop = square.Drop;
            square.rotationValue = Math.Max(0, square.rotationValue);
            square.obstaclesItemData.RemoveAll(obstacle => obstacle.obstacleType == ObstacleItemType.None);
        }
        return level;
    }

    private static bool CanBeShown(CandyLevelData level)
    {
        if (Math.Min(level.boardWidth, level.boardHeight) < LevelCheck.MinBoardSize) return false;
        if (Math.Max(level.boardWidth, level.boardHeight) > LevelCheck.MaxBoardSize) return false;
        if (level.numberOfDrop.dropItemTypes.Count != level.numberOfDrop.dropPosibility.Count) return false;
        if (level.squaresItem.Exists(square => !level.Contains(square.Pos) || square.rotationValue > 3)) return false;
        if (level.squaresItem.DistinctBy(square => square.Pos).Count() < level.squaresItem.Count) return false;
        // Writing the level fails if it contains an unknown kind.
        try
        {
            JsonSerializer.Serialize(Stream.Null, level, OnlyKnownKinds);
        }
        catch (Exception unknown) when (unknown is JsonException or ArgumentException)
        {
            return false;
        }
        return LevelBlocks.Of(level).TrueForAll(block => block.Squares() is { Count: > 0 } squares && squares.All(level.Contains));
    }
}
