using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Obstacles;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.Board;

/// <summary>
/// A small board written as it looks, top row first, a letter for each square: b g y p o r are sweets, B a bomb, - and I rockets,
/// * a rainbow, P a propeller, c a cup, # a box, ? a random sweet, _ an empty square. A space is a hole. Sweets fall in at the top of a
/// column and below a hole.
/// A legend assigns letters to other items: "2 SimpleBox2, f PinkJelly1 PinkFruit". A second map, the ground, shows the items below or
/// between the sweets. There ^ v &lt; > are belts, and the letters of the legend can be used too.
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

    private static readonly Dictionary<char, ObstacleItemType> Belts = new()
    {
        ['^'] = ObstacleItemType.TransporterObstacleUp,
        ['v'] = ObstacleItemType.TransporterObstacleDown,
        ['<'] = ObstacleItemType.TransporterObstacleLeft,
        ['>'] = ObstacleItemType.TransporterObstacleRight,
    };

    public static readonly string Assets = FindAssets();

    public Level Level { get; }

    /// <summary>The items that were collected.</summary>
    public TallyGoals Goals { get; }

    public List<string> Warnings { get; } = [];

    private readonly List<LegendEntry> legendEntries;

    /// <param name="rows">The board, top row first.</param>
    /// <param name="seed">Determines all random sweets.</param>
    /// <param name="spawns">Whether new sweets fall in.</param>
    /// <param name="exits">Where cups leave the board, as "2,0 3,0".</param>
    /// <param name="ground">The second map, of the same size.</param>
    /// <param name="beltPortals">Pairs of portals for belts, as "2,0 2,7": items enter at the first and leave at the second.</param>
    /// <param name="goals">The level's goals; all items that are collected are counted, even without a goal.</param>
    /// <param name="adjust">Changes the level before it starts.</param>
    public TestBoard(
        string[] rows, ulong seed = 1, bool spawns = true, string exits = "", string legend = "", Match3TargetItemEnum[]? goals = null,
        string[]? ground = null, string beltPortals = "", Action<Level>? adjust = null)
    {
        legendEntries =
            [.. legend.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Select(LegendEntry.Parse)];
        Goals = new(goals ?? []);

        var clock = new Clock();
        var width = rows.Max(row => row.Length);
        var height = rows.Length;
        var squares =
            from row in Enumerable.Range(0, height)
            from column in Enumerable.Range(0, width)
            select new MyBoardItemSquareModel(new(column, row), clock)
            {
                Type = LetterAt(column, row) == ' ' ? SquareEnum.None : SquareEnum.Base,
                IsSpawnZone = spawns && LetterAt(column, row) != ' ' && LetterAt(column, row + 1) == ' ',
                IsExitZone = exits.Split(' ').Contains($"{column},{row}"),
            };

        var colours = Enumerable.Range(1, 6).Select(colour => (Type: (DropItemType)colour, Weight: 100.0));
        var board = new MyBoardManager(width, height, squares, areas: [], clock);
        var log = Log.OfFaults(Warnings.Add);
        Level = new(board, new(colours), clock, new Dice(seed), ClipLibrary.Load(new(Assets), log), log) { Goals = Goals };
        Level.PowerUps = new MyPowerBoostHandler(Level);
        ObstacleRules.AddTo(Level);

        foreach (var square in board.GetAllSquares)
        {
            var letter = LetterAt(square.Pos.SquareCol, square.Pos.SquareRow);
            if (Drops.TryGetValue(letter, out var drop) && letter != '?') Level.Drops.CreateDropCandy(square, drop, isStable: true);
            if (letter == '#') Level.Obstacles.CreateObstacleItemModel(square, ObstacleItemType.SimpleBox1);

            var groundLetter = GroundAt(square.Pos.SquareCol, square.Pos.SquareRow);
            if (Belts.TryGetValue(groundLetter, out var belt)) Level.Obstacles.CreateObstacleItem(square, belt);
            foreach (var obstacle in legendEntries.Find(entry => entry.Letter == groundLetter)?.Obstacles ?? [])
                Level.Obstacles.CreateObstacleItem(square, obstacle);

            if (legendEntries.Find(entry => entry.Letter == letter) is not { } found) continue;
            if (found.Drop != DropItemType.None) Level.Drops.CreateDropCandy(square, found.Drop, isStable: true);
            foreach (var obstacle in found.Obstacles) Level.Obstacles.CreateObstacleItem(square, obstacle);
        }
        // Random sweets come last, because they must not complete a match.
        foreach (var square in board.GetAllSquares.Where(square => LetterAt(square.Pos.SquareCol, square.Pos.SquareRow) == '?'))
            Level.Drops.CreateDropCandy(square, DropItemType.RandomDropColor, isStable: true);

        var portalEnds = beltPortals.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((end, index) =>
            new TransporterObstaclePortalData { index = index / 2, x = int.Parse(end.Split(',')[0]), y = int.Parse(end.Split(',')[1]) });
        TransporterObstacleManager.AddTo(Level, portalEnds);
        adjust?.Invoke(Level);
        Level.Start();

        char LetterAt(int column, int row) => row >= height ? ' ' : rows[height - 1 - row].PadRight(width)[column];
        char GroundAt(int column, int row) => ground is null ? ' ' : ground[height - 1 - row][column];
    }

    public TestBoard Swap(int column, int row, MyBoardItemSquarePosition direction)
    {
        Level.Controls.OnSwap(new(column, row), direction);
        return this;
    }

    /// <summary>Fires the special sweet of a square.</summary>
    public TestBoard Tap(int column, int row)
    {
        Level.Controls.OnDoubleClick(new(column, row));
        return this;
    }

    public TestBoard Hit(int column, int row, TriggeredSourceType source = TriggeredSourceType.PowerBoost)
    {
        Level.Hits.TriggerEvent(new(new(column, row), source));
        return this;
    }

    /// <summary>Uses a move without changing the board.</summary>
    public TestBoard UseMove()
    {
        Level.Moves.TriggerMove();
        return this;
    }

    /// <summary>Waits until the board is at rest and everything that follows the last move has happened.</summary>
    public TestBoard Rest()
    {
        Rest(Level);
        return this;
    }

    public static void Rest(Level level)
    {
        level.Clock.Advance(0);
        for (var i = 0; !level.IsSettled; i++)
        {
            var holds = level.Running.Current.Concat(level.Waiting.Current).Select(hold => hold.Owner);
            Assert.True(i < 2000, $"The board never rests: {string.Join(", ", holds)}");
            level.Clock.Advance(0.05);
        }
    }

    /// <summary>Checks that nothing is locked, falling, matching or blocking, and that all squares that can be filled are full.</summary>
    public void AssertAtRest(string when) => AssertAtRest(Level, when);

    public static void AssertAtRest(Level level, string when)
    {
        Assert.False(
            level.InputLocks.Any || level.Gravity.DeActivateGravity || level.Spawner.TurnOffCandySpawn,
            $"{when}: input, gravity or spawners are still held");
        var paths = new Match3BoardGravityPathFinderScript(level);
        foreach (var square in level.Board.GetAllSquares)
        {
            Assert.False(square.IsLocked, $"{when}: {square} is still locked by {level.Board.GetFirstLockKey(square.Pos)}");
            var isOpenAbove = !level.Board.IsRopeBetween(square.Pos, square.Pos + MyBoardItemSquarePosition.Up);
            Assert.False(square is { IsSpawnZone: true, IsEmpty: true } && isOpenAbove, $"{when}: {square} stays empty");
            Assert.True(square.IsStable, $"{when}: {square} still falls");
            var floats = square.Drop?.Kind.Floats == true;
            Assert.False(square.CanMoveItem && !floats && paths.FindPathForMovable(square.Pos) is not null,
                $"{when}: {square} could fill a hole");
            Assert.False(square is { IsExitZone: true, HasObstacleItem: false, Drop.Kind.LeavesAtExit: true },
                $"{when}: the {square.Drop?.Name} does not leave at {square}");
            Assert.True(level.Matches.FindFittedTemplate(square.Pos) is null, $"{when}: the match at {square} stays");
        }
    }

    /// <summary>The current board, written like the rows it was made from.</summary>
    public string[] Rows() =>
        [.. Enumerable.Range(0, Level.Board.Height).Reverse().Select(row =>
            string.Concat(Enumerable.Range(0, Level.Board.Width).Select(column => LetterOf(Level.Board[column, row]))))];

    /// <summary>The names of all items on the lowest row.</summary>
    public string Describe() =>
        string.Join(", ", Enumerable.Range(0, Level.Board.Width).Select(column => Describe(Level.Board[column, 0])));

    private static string Describe(MyBoardItemSquareModel square)
    {
        if (square.Container is not { } content) return "nothing";
        var names = content.ObstaclesItemModel.Select(obstacle => obstacle.Name);
        if (content.DropItemModel is { } drop) names = names.Append(drop.Name);
        return string.Join(' ', names);
    }

    private char LetterOf(MyBoardItemSquareModel square) => square switch
    {
        _ when legendEntries.Find(entry => entry.IsOn(square)) is { } entry => entry.Letter,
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

    private sealed record LegendEntry(char Letter, DropItemType Drop, ObstacleItemType[] Obstacles)
    {
        public static LegendEntry Parse(string entry)
        {
            var names = entry.Split(' ')[1..];
            return new(
                entry[0],
                names.Select(name => Enum.TryParse<DropItemType>(name, out var drop) ? drop : DropItemType.None)
                    .FirstOrDefault(drop => drop != DropItemType.None),
                [.. names.Where(name => !Enum.TryParse<DropItemType>(name, out _)).Select(Enum.Parse<ObstacleItemType>)]);
        }

        public bool IsOn(MyBoardItemSquareModel square)
        {
            var isOnlyGround = Drop == DropItemType.None && !ObstaclesOnSquare.Any();
            return !isOnlyGround
                && (square.Drop?.Type ?? DropItemType.None) == Drop
                && (square.Container?.ObstaclesItemModel ?? []).Select(obstacle => obstacle.Type).SequenceEqual(ObstaclesOnSquare);
        }

        // Obstacles on edges or under the sweets have no row in ObstacleKinds.
        private IEnumerable<ObstacleItemType> ObstaclesOnSquare => Obstacles.Where(ObstacleKinds.Exists);
    }
}
