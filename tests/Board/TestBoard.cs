using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Board;

/// <summary>
/// A small board written as it looks, top row first, a letter a square: b g y p o r are sweets, B a bomb, - and I rockets,
/// * a rainbow, P a propeller, c a cup, # a box, _ an empty square, a blank a hole. Sweets fall in where a column begins.
/// </summary>
public sealed class TestBoard
{
    private static readonly Dictionary<char, DropItemType> Drops = new()
    {
        ['b'] = DropItemType.BlueColor,
        ['g'] = DropItemType.GreenColor,
        ['y'] = DropItemType.YellowColor,
        ['p'] = DropItemType.PurpleColor,
        ['o'] = DropItemType.OrangeColor,
        ['r'] = DropItemType.RedColor,
        ['B'] = DropItemType.Bomb,
        ['-'] = DropItemType.RocketHorizontal,
        ['I'] = DropItemType.RocketVertical,
        ['*'] = DropItemType.MultiColorBooster,
        ['P'] = DropItemType.Propeller,
        ['c'] = DropItemType.BlueCup,
        ['?'] = DropItemType.RandomDropColor,
    };

    public static readonly string Assets = FindAssets();

    public Level Level { get; }

    public List<string> Warnings { get; } = [];

    /// <param name="rows">The board, top row first.</param>
    /// <param name="seed">What falls in later depends on it.</param>
    /// <param name="spawns">Whether new sweets fall in.</param>
    /// <param name="adjust">Changes squares before the board is built.</param>
    public TestBoard(string[] rows, ulong seed = 1, bool spawns = true, bool[,]? exits = null)
    {
        var clock = new Clock();
        var (width, height) = (rows.Max(row => row.Length), rows.Length);
        char At(int column, int row) => row >= height ? ' ' : rows[height - 1 - row].PadRight(width)[column];
        var squares =
            from row in Enumerable.Range(0, height)
            from column in Enumerable.Range(0, width)
            select new MyBoardItemSquareModel(new(column, row), clock)
            {
                Type = At(column, row) == ' ' ? SquareEnum.None : SquareEnum.Base,
                IsSpawnZone = spawns && At(column, row) != ' ' && At(column, row + 1) == ' ',
                IsExitZone = exits?[column, row] ?? false,
            };
        var colours = Enumerable.Range(1, 6).Select(colour => ((DropItemType)colour, 100.0));
        var board = new MyBoardManager(width, height, squares, [], clock);
        var log = new Log((_, line) => Warnings.Add(line));
        var clips = Directory.GetFiles(Path.Combine(Assets, "clips"), "*.json").SelectMany(file => ClipReader.Read(File.ReadAllText(file)));
        Level = new(board, new(colours), clock, new Dice(seed), new ClipLibrary(clips, log), log);
        foreach (var square in board.AllSquares)
        {
            var letter = At(square.Pos.SquareCol, square.Pos.SquareRow);
            if (Drops.TryGetValue(letter, out var drop) && letter != '?') Level.Drops.CreateDropCandy(square, drop, isStable: true);
            if (letter == '#') Level.Obstacles.CreateObstacleItemModel(square, ObstacleItemType.SimpleBox1);
        }
        foreach (var square in board.AllSquares.Where(square => At(square.Pos.SquareCol, square.Pos.SquareRow) == '?'))
            Level.Drops.CreateDropCandy(square, DropItemType.RandomDropColor, isStable: true);
        Level.PowerUps = new MyPowerBoostHandler(Level);
        Level.Start();
    }

    public TestBoard Swap(int column, int row, MyBoardItemSquarePosition direction)
    {
        Level.Controls.OnSwap(new(column, row), direction);
        return this;
    }

    public TestBoard Tap(int column, int row)
    {
        Level.Controls.OnDoubleClick(new(column, row));
        return this;
    }

    /// <summary>Lets the board come to rest.</summary>
    public TestBoard Rest()
    {
        Level.Clock.Advance(0);
        for (var i = 0; !Level.IsAtRest; i++)
        {
            Assert.True(i < 2000, $"The board never rests: {string.Join(", ", Level.Running.Current.Select(hold => hold.Owner))}");
            Level.Clock.Advance(0.05);
        }
        return this;
    }

    /// <summary>Nothing is locked, falls or keeps others waiting, and what can fill up is full.</summary>
    public void AssertAtRest(string when)
    {
        Assert.False(Level.InputLocks.Any || Level.Gravity.Stops.Any || Level.Spawner.Stops.Any, $"{when}: input, gravity or spawners are still held");
        foreach (var square in Level.Board.AllSquares)
        {
            Assert.False(square.IsLocked, $"{when}: {square} is still locked by {square.Locks.Current.FirstOrDefault()?.Owner}");
            Assert.False(square is { IsSpawnZone: true, IsEmpty: true }, $"{when}: {square} stays empty");
            Assert.True(square.IsStable, $"{when}: {square} still falls");
        }
    }

    /// <summary>The board as it lies, written like the rows it was made of.</summary>
    public string[] Rows() =>
        [.. Enumerable.Range(0, Level.Board.Height).Reverse().Select(row =>
            string.Concat(Enumerable.Range(0, Level.Board.Width).Select(column => LetterOf(Level.Board[column, row]))))];

    private static char LetterOf(MyBoardItemSquareModel square) => square switch
    {
        { IsBase: false } => ' ',
        { PriorObstacle: not null } => '#',
        { Drop: { } drop } => Drops.First(entry => entry.Value == drop.Type).Key,
        _ => '_',
    };

    private static string FindAssets()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder!.FullName, "Dornapel.slnx"))) folder = folder.Parent;
        return Path.Combine(folder.FullName, "assets");
    }
}
