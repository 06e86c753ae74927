/*
 * Copies the state of a running play into plain numbers and strings, and prints it as JSON or as a
 * text map. Of does all the reading from the play, with ReadSquare for each base square; ToJson
 * and ToString then use only the record. For the map, LetterOf gives each square one character and
 * notes in a shared legend those that need explaining.
 */
using System.Text;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.Play;

/// <summary>A snapshot of a board, to be read by people or programs.</summary>
/// <param name="Level">The number of the level, or its file.</param>
/// <param name="Running">The owners that keep the board from resting.</param>
public sealed record BoardSnapshot(
    object Level, ulong Seed, string State, int MovesLeft,
    IReadOnlyList<BoardSnapshot.Goal> Goals, IReadOnlyList<BoardSnapshot.Square> Squares,
    IReadOnlyList<string> Locks, IReadOnlyList<string> Running)
{
    /// <summary>The letters for contents that have none of their own.</summary>
    private const string SpareLetters = "ACDEFGHJKLMNOQRSTUVWXYZ123456789";

    public static BoardSnapshot Of(MyCandyLevelMaster play, string name, ulong seed)
    {
        // A name that parses as a whole number is kept as an int, so "007" becomes 7. Other names
        // stay strings.
        object level = int.TryParse(name, out var number) ? number : name;
        return new(
            level, seed, play.Level.State.ToString(), play.Moves.GetRemainingMoves,
            [.. play.Goals.Targets.Select(goal => new Goal(goal.Type.ToString(), goal.Left))],
            [.. play.Level.Board.GetAllSquares.Where(square => square.IsBase).Select(square => ReadSquare(play.Level, square))],
            play.Level.Board.PrintLocks().Split('\n', StringSplitOptions.RemoveEmptyEntries),
            [.. play.Level.Running.Current.Select(hold => hold.Owner)]);
    }

    public string ToJson() => JsonForms.Printed.Write(this);

    public override string ToString()
    {
        var text = new StringBuilder($"Level {Level}, seed {Seed}: {State}, {MovesLeft} moves left\n");
        foreach (var goal in Goals) text.Append($"{goal.Left,6} {goal.Type}\n");
        var legend = new Dictionary<string, char>();
        // ToDictionary runs at once, so the legend is complete before it is printed below. Two
        // squares with the same column and row would throw here.
        var letters = Squares.ToDictionary(square => (square.Column, square.Row), square => LetterOf(square, legend));
        // Columns count from 0 even if the first ones have no squares, so positions match the
        // board. Max throws if there are no squares.
        var columns = Enumerable.Range(0, Squares.Max(square => square.Column) + 1).ToList();
        for (var row = Squares.Max(square => square.Row); row >= 0; row--)
            text.Append($"{row,3}  ").AppendJoin(' ', columns.Select(column => letters.GetValueOrDefault((column, row), ' '))).Append('\n');
        // Only the last digit fits above a one-character column: 12 shows as 2. The five spaces
        // match the row number's width.
        text.Append("     ").AppendJoin(' ', columns.Select(column => column % 10));
        foreach (var (content, letter) in legend) text.Append($"\n  {letter}: {content}");
        foreach (var owner in Running) text.Append($"\nStill running: {owner}");
        return text.ToString();
    }

    private static Square ReadSquare(Level level, MyBoardItemSquareModel square)
    {
        // A block fills its squares with placeholders.
        var obstacles = (square.Container?.ObstaclesItemModel ?? [])
            .Where(obstacle => obstacle.Type != ObstacleItemType.ItemBlockPlaceholderEnum)
            .Select(obstacle => obstacle.Type.ToString());
        var block = level.Blocks.GetSquareGroupBlock(square.Pos);
        return new(square.Pos.SquareCol, square.Pos.SquareRow, square.Drop?.Type.ToString(), [.. obstacles], block?.Type.ToString());
    }

    private static char LetterOf(Square square, Dictionary<string, char> legend)
    {
        // Obstacles come first, then block and drop, without nulls. The order is part of the key,
        // so equal contents share a letter.
        var content = string.Join(" ", [.. square.Obstacles, .. new[] { square.Block, square.Drop }.OfType<string>()]);
        if (LevelSheetReader.LetterOf(content) is { } usual) return usual;
        if (legend.TryGetValue(content, out var letter)) return letter;
        // The legend's size is the next free index. After 32 entries, further contents all get
        // '?', and the map no longer tells them apart.
        letter = legend.Count < SpareLetters.Length ? SpareLetters[legend.Count] : '?';
        legend.Add(content, letter);
        return letter;
    }

    public sealed record Goal(string Type, int Left);

    public sealed record Square(int Column, int Row, string? Drop, IReadOnlyList<string> Obstacles, string? Block);
}
