/*
 * Turns a board drawn in letters into stored squares, portals, goals and tutorial steps, and
 * writes them into the same sheet that the letters come from. Read is the entry and belongs to one
 * run per instance, because it appends to the sheet's lists. It creates the squares, then passes
 * their letters to the two Apply methods, which change a square at once or note blocks, portals
 * and squares without a spawner in the private collections. Those notes are settled once the whole
 * board is read, and lessons come last because they look up finished squares. Letters and words
 * without a meaning become messages in Faults, and the conversion goes on.
 */
using System.Globalization;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Levels;

/// <summary>Converts a level from the designers' form to the stored form.</summary>
internal sealed class LevelSheetReader(LevelSheet sheet)
{
    /// <summary>The letters that need no legend.</summary>
    private static readonly IReadOnlyDictionary<char, string> Letters = new Dictionary<char, string>
    {
        ['.'] = nameof(DropItemType.RandomDropColor),
        ['_'] = Nothing,
        ['b'] = nameof(DropItemType.BlueColor),
        ['g'] = nameof(DropItemType.GreenColor),
        ['y'] = nameof(DropItemType.YellowColor),
        ['p'] = nameof(DropItemType.PurpleColor),
        ['o'] = nameof(DropItemType.OrangeColor),
        ['r'] = nameof(DropItemType.RedColor),
        ['B'] = nameof(DropItemType.Bomb),
        ['-'] = nameof(DropItemType.RocketHorizontal),
        ['I'] = nameof(DropItemType.RocketVertical),
        ['*'] = nameof(DropItemType.MultiColorBooster),
        ['P'] = nameof(DropItemType.Propeller),
        ['c'] = nameof(DropItemType.BlueCup),
        ['#'] = nameof(ObstacleItemType.SimpleBox1),
        ['^'] = nameof(ObstacleItemType.TransporterObstacleUp),
        ['v'] = nameof(ObstacleItemType.TransporterObstacleDown),
        ['<'] = nameof(ObstacleItemType.TransporterObstacleLeft),
        ['>'] = nameof(ObstacleItemType.TransporterObstacleRight),
    };

    /// <summary>
    /// As a word in the legend, this sets an explicit DropItemType.None, which keeps ReadSquare
    /// from filling the square with a random drop.
    /// </summary>
    private const string Nothing = "empty";

    /// <summary>Words for properties of a square. Each is the name of the stored field that it sets.</summary>
    private static readonly Dictionary<string, Action<MyBoardItemSquareData>> SquareProperties = new()
    {
        ["spawn"] = square => square.spawn = true,
        ["exitPoint"] = square => square.exitPoint = true,
        ["disableShuffle"] = square => square.disableShuffle = true,
        ["disableYellowJellySpread"] = square => square.disableYellowJellySpread = true,
        ["disableCreamMachine"] = square => square.disableCreamMachine = true,
        ["disableCake"] = square => square.disableCake = true,
        ["highMissilePriority"] = square => square.highMissilePriority = true,
        ["disableLadybug"] = square => square.disableLadybug = true,
        ["balloonSpawnPoint"] = square => square.balloonSpawnPoint = true,
    };

    /// <summary>
    /// Messages pile up here instead of being thrown, so one run can report several.
    /// LevelReader.Read refuses the level if there are any.
    /// </summary>
    public List<string> Faults { get; } = [];

    /// <summary>
    /// Squares with noSpawn or portalOut. AddSpawners leaves them out when it turns the tops of
    /// columns into spawners.
    /// </summary>
    private readonly HashSet<MyBoardItemSquareData> squaresWithoutSpawner = [];
    /// <summary>
    /// Portals by the number in their words, half filled until both ends are read. The sorting
    /// stores them by number, wherever they lie on the board.
    /// </summary>
    private readonly SortedDictionary<int, MyCandyPortalData> portals = [];
    /// <summary>
    /// The squares that each block covers, in reading order: top row first, and from the left
    /// within a row.
    /// </summary>
    private readonly Dictionary<BlockSheet, List<MyBoardItemSquarePosition>> squaresOfBlocks = [];

    /// <summary>The letter that has exactly this meaning, or null if the word needs a legend.</summary>
    public static char? LetterOf(string word)
    {
        var meaning = word == "" ? Nothing : word;
        // The whole text has to match: "BlueColor" gives b, but "BlueColor spawn" gives null and
        // needs a legend.
        foreach (var (letter, name) in Letters)
            if (name == meaning) return letter;
        return null;
    }

    /// <summary>
    /// Needs at least one row, because Max throws on an empty board; LevelReader checks that before
    /// the call.
    /// </summary>
    public void Read()
    {
        // A null in these maps gets past the parser, and Apply would fail on it when it splits the
        // words or looks up the block.
        RemoveEmpty(sheet.legend, "legend");
        RemoveEmpty(sheet.spawners, "spawners");
        RemoveEmpty(sheet.blocks, "blocks");
        RemoveEmpty(sheet.lesson, "lesson");

        // The longest row sets the width, and shorter rows end in holes: "bbb" above "b" makes a
        // board 3 wide with two holes at the lower right.
        sheet.boardWidth = sheet.board.Max(row => row.Length);
        sheet.boardHeight = sheet.board.Count;
        // Zero counts as not written, so a totalMoves from the stored form stays.
        if (sheet.moves != 0) sheet.totalMoves = sheet.moves;
        foreach (var (type, amount) in sheet.goals) sheet.targetItems.Add(new() { type = type, targetItemAmount = amount });
        ReadColours();
        // LevelCheck reports a board that is too large.
        if (sheet.boardWidth > LevelCheck.MaxBoardSize || sheet.boardHeight > LevelCheck.MaxBoardSize) return;

        // SquareAt computes its index from this order: row by row, with y = 0 at the bottom.
        for (var y = 0; y < sheet.boardHeight; y++)
            for (var x = 0; x < sheet.boardWidth; x++)
                sheet.squaresItem.Add(new() { x = x, y = y });

        // From the top, because the first square of a block gives its place.
        for (var y = sheet.boardHeight - 1; y >= 0; y--)
            for (var x = 0; x < sheet.boardWidth; x++)
                ReadSquare(SquareAt(x, y));
        foreach (var (block, squares) in squaresOfBlocks) BlockSheetReader.Read(sheet, block, squares, Faults);
        AddPortals();
        // Has to wait for the whole board, because a square is a top only in relation to the
        // squares above it.
        AddSpawners();
        foreach (var (step, text) in sheet.lesson) AddLesson(step, text);
    }

    private void RemoveEmpty<T>(Dictionary<string, T> table, string name) where T : class?
    {
        foreach (var key in table.Where(entry => entry.Value is null).Select(entry => entry.Key).ToList())
        {
            table.Remove(key);
            Faults.Add($"{name}: \"{key}\" means nothing.");
        }
    }

    /// <summary>
    /// Checks no bounds. On a board 9 wide, x = 9 and y = 0 would give index 9, which is the square
    /// [0,1], so callers must stay within the width.
    /// </summary>
    private MyBoardItemSquareData SquareAt(int x, int y) => sheet.squaresItem[y * sheet.boardWidth + x];

    private void ReadColours()
    {
        // Drops in the stored form win. Without this, the default colours would be added to them.
        if (sheet.numberOfDrop.dropItemTypes.Count > 0) return;
        const float equalWeight = 100;
        foreach (var letter in sheet.colours)
        {
            if (Letters.TryGetValue(letter, out var name) && Enum.TryParse<DropItemType>(name, out var colour) && DropKinds.Exists(colour))
            {
                // The two lists run in parallel: the weight at an index belongs to the drop at the
                // same index.
                sheet.numberOfDrop.dropItemTypes.Add(colour);
                sheet.numberOfDrop.dropPosibility.Add(equalWeight);
            }
            else
            {
                Faults.Add($"colours: \"{letter}\" is no sweet. Choose from b g y p o r.");
            }
        }
    }

    private void ReadSquare(MyBoardItemSquareData square)
    {
        var letter = LetterAt(sheet.board, square);
        // A hole in the board stays a hole, whatever the maps in "over" have there.
        if (letter == ' ') return;
        square.squareType = SquareEnum.Base;
        Apply(letter, square);
        foreach (var map in sheet.over)
        {
            var addedLetter = LetterAt(map, square);
            // On the board a dot means a random sweet. Applied here, it would replace the drop
            // that the board has set.
            if (addedLetter is not (' ' or '.')) Apply(addedLetter, square);
        }
        // A closed box is empty unless the legend names a drop, because nobody sees inside.
        square.dropItemData ??= new() { dropType = HasClosedObstacle(square) ? DropItemType.None : DropItemType.RandomDropColor };
    }

    private static char LetterAt(List<string> map, MyBoardItemSquareData square)
    {
        var line = map.Count - 1 - square.y;
        return line >= 0 && square.x < map[line].Length ? map[line][square.x] : ' ';
    }

    /// <summary>Whether the square has a closed obstacle, such as a box.</summary>
    public static bool HasClosedObstacle(MyBoardItemSquareData square) => square.obstaclesItemData.Exists(obstacle =>
        ObstacleKinds.Exists(obstacle.obstacleType) && !ObstacleKinds.Get(obstacle.obstacleType).HoldsDrop);

    private void Apply(char letter, MyBoardItemSquareData square)
    {
        var name = letter.ToString();
        // Being a spawner doesn't end the search, so the same letter can also stand for a block or
        // have words in the legend.
        var isSpawner = sheet.spawners.TryGetValue(name, out var pattern);
        if (isSpawner)
        {
            square.spawn = true;
            square.spawnPattern = pattern;
        }
        if (sheet.blocks.TryGetValue(name, out var block))
        {
            // The explicit None keeps ReadSquare from putting a random sweet under the block.
            square.dropItemData = new() { dropType = DropItemType.None };
            if (!squaresOfBlocks.TryGetValue(block, out var squares))
            {
                squares = [];
                squaresOfBlocks.Add(block, squares);
            }
            squares.Add(new(square.x, square.y));
            return;
        }
        // The legend comes first, so a designer can give a built-in letter another meaning.
        if (!sheet.legend.TryGetValue(name, out var words) && !Letters.TryGetValue(letter, out words))
        {
            // A letter that is only a spawner needs no words. ReadSquare then gives its square the
            // default drop.
            if (!isSpawner) Report(square, $"\"{letter}\" means nothing. Say in the legend what it is.");
            return;
        }
        // Words apply from left to right. A later drop replaces an earlier one, while obstacles
        // add up.
        foreach (var word in words.Split(' ', StringSplitOptions.RemoveEmptyEntries)) Apply(word, square);
    }

    private void Apply(string word, MyBoardItemSquareData square)
    {
        // The order decides when a name fits several kinds: a drop goes before an obstacle, and an
        // obstacle before a ChocoKulfi piece.
        if (SquareProperties.TryGetValue(word, out var setProperty)) setProperty(square);
        else if (word == Nothing) square.dropItemData = new() { dropType = DropItemType.None };
        else if (IsName<DropItemType>(word, out var drop)) square.dropItemData = new() { dropType = drop };
        else if (IsName<ObstacleItemType>(word, out var obstacle)) square.obstaclesItemData.Add(new() { obstacleType = obstacle });
        else if (IsName<ChocoKulfiEnum>(word, out var piece))
            sheet.ChocoKulfis.Add(new() { x = square.x, y = square.y, ChocoKulfiType = piece });
        else if (word == "noSpawn")
        {
            // Clearing the flag undoes an earlier "spawn" or spawner letter; the set is needed as
            // well, because AddSpawners runs later and would switch the flag on again at the top
            // of a column.
            square.spawn = false;
            squaresWithoutSpawner.Add(square);
        }
        else if (Number(word, "turn") is { } turns) square.rotationValue = turns;
        else if (Number(word, "beltPortal") is { } beltPortal)
            sheet.transporterObstaclePortals.Add(new() { index = beltPortal, x = square.x, y = square.y });
        else if (Number(word, "portalIn") is { } entrance)
        {
            // Portal creates the entry at the first mention, so entrance and exit can be read in
            // either order.
            Portal(entrance).inX = square.x;
            Portal(entrance).inY = square.y;
        }
        else if (Number(word, "portalOut") is { } exit)
        {
            Portal(exit).outX = square.x;
            Portal(exit).outY = square.y;
            squaresWithoutSpawner.Add(square);
        }
        else Report(square, $"nothing is called \"{word}\". docs/levels.md lists the words.");
    }

    // TryParse alone would also accept a number.
    private static bool IsName<TKind>(string word, out TKind kind) where TKind : struct, Enum =>
        Enum.TryParse(word, out kind) && char.IsLetter(word[0]);

    /// <summary>Reads the number after the start of a word, such as the 2 of "turn2".</summary>
    private static int? Number(string word, string start)
    {
        if (!word.StartsWith(start, StringComparison.Ordinal)) return null;
        // NumberStyles.None takes digits alone. "turn2" gives 2, while "turn", "turn-1" and a
        // number too large for an int give null, so that Apply reports the word.
        var isNumber = int.TryParse(word.AsSpan(start.Length), NumberStyles.None, CultureInfo.InvariantCulture, out var number);
        return isNumber ? number : null;
    }

    private MyCandyPortalData Portal(int number)
    {
        if (!portals.TryGetValue(number, out var portal))
        {
            // -1 until the entrance or exit has been read.
            portal = new() { inX = -1, outX = -1 };
            portals.Add(number, portal);
        }
        return portal;
    }

    private void AddPortals()
    {
        foreach (var (number, portal) in portals)
        {
            // Testing x is enough, because x and y are set together and squares have no negative
            // x. A portal with one end is reported and not stored.
            if (portal.inX < 0) Faults.Add($"portal {number} has no entrance. Write portalIn{number} in the legend.");
            else if (portal.outX < 0) Faults.Add($"portal {number} has no exit. Write portalOut{number} in the legend.");
            else sheet.candyPortalData.Add(portal);
        }
    }

    private void AddLesson(string step, string text)
    {
        if (step is "goals" or "moves")
        {
            sheet.tutorialBaseData.Add(new()
            {
                tutorialType = TutorialType.Temporary,
                highlightTargets = step == "goals",
                highlightMoves = step == "moves",
                bubbleTranslationKey = text,
            });
        }
        else if (WrittenMove.Read(step) is { } move)
        {
            // "3,4-4,4" has the target 4,4. A tap or a booster has no second square, so its target
            // is the square itself.
            var target = move.To ?? move.From;
            // The start comes first. Distinct drops the repetition when start and target are the
            // same square.
            var litSquares = FindConnected(move.From, target).Prepend(move.From).Distinct();
            sheet.tutorialBaseData.Add(new()
            {
                tutorialType = TypeOf(move),
                primaryPosition = PlaceOf(target),
                secondaryPosition = PlaceOf(move.From),
                arrowPosition = PlaceOf(target),
                positions = [.. litSquares.Select(PlaceOf)],
                itemType = move.To is null ? DropItemType.None : ColourAt(move.From),
                bubbleTranslationKey = text,
            });
        }
        else
        {
            Faults.Add($"lesson: \"{step}\" is no step. Write {WrittenMove.Forms}, or goals or moves to point at them.");
        }
    }

    private static TutorialType TypeOf(WrittenMove move)
    {
        // The booster is tested first, because a booster move has no To either and would pass for
        // a tap. First throws if a tool of WrittenMove has no entry in TutorialBaseData.Boosters.
        if (move.Booster != Match3BoosterType.None) return TutorialBaseData.Boosters.First(kind => kind.Value == move.Booster).Key;
        return move.To is null ? TutorialType.DoubleClick : TutorialType.Swap;
    }

    private static TutorialPositionData PlaceOf(MyBoardItemSquarePosition square) => new() { x = square.SquareCol, y = square.SquareRow };

    /// <summary>The connected sweets of one colour after a sweet has moved to its target. Random sweets don't count.</summary>
    private List<MyBoardItemSquarePosition> FindConnected(MyBoardItemSquarePosition from, MyBoardItemSquarePosition target)
    {
        var connected = new List<MyBoardItemSquarePosition> { target };
        var colour = ColourAt(from);
        if (colour == DropItemType.None) return connected;
        // The list is also the queue: it grows while the loop runs, until no new neighbour turns
        // up. If a blue sweet moves from 3,4 to 4,4 and blue ones lie on 5,4 and 6,4, the result
        // is 4,4, 5,4 and 6,4.
        for (var i = 0; i < connected.Count; i++)
            foreach (var side in MyBoardItemSquarePosition.FourNeighbours)
            {
                var next = connected[i] + side;
                // The start is left out because its sweet has moved away.
                if (next != from && !connected.Contains(next) && ColourAt(next) == colour) connected.Add(next);
            }
        return connected;
    }

    private DropItemType ColourAt(MyBoardItemSquarePosition pos)
    {
        // Neighbours of an edge square lie off the board, and a written move can name squares up
        // to 99,99.
        var isOnBoard = pos.SquareCol >= 0 && pos.SquareCol < sheet.boardWidth && pos.SquareRow >= 0 && pos.SquareRow < sheet.boardHeight;
        var square = isOnBoard ? SquareAt(pos.SquareCol, pos.SquareRow) : null;
        var drop = square?.dropItemData?.dropType ?? DropItemType.None;
        return DropKinds.Exists(drop) && DropKinds.Get(drop).IsCandyMatchable ? drop : DropItemType.None;
    }

    private void AddSpawners()
    {
        foreach (var square in FindTops(sheet).Except(squaresWithoutSpawner)) square.spawn = true;
    }

    /// <summary>The top squares of the columns, where sweets fall in. An area below a gap has top squares of its own.</summary>
    public static IEnumerable<MyBoardItemSquareData> FindTops(CandyLevelData level)
    {
        // Holes drop out here, so "above" is the next real square up, however far away. Within a
        // column the squares must be listed from the bottom, because Reverse relies on it to begin
        // at the top.
        foreach (var column in level.squaresItem.Where(square => square.squareType == SquareEnum.Base).GroupBy(square => square.x))
        {
            MyBoardItemSquareData? above = null;
            foreach (var square in column.Reverse())
            {
                // With squares at y = 8 to 6 and 3 to 0, 8 is a top. 3 is one too if it lies in
                // another area than 6. Without areas both sides are null and thus equal, so only 8
                // counts.
                if (above is null || HasGapBetweenAreas(above, square)) yield return square;
                above = square;
            }
        }

        // Where two areas touch, the upper one feeds the lower one.
        bool HasGapBetweenAreas(MyBoardItemSquareData upper, MyBoardItemSquareData lower) =>
            upper.y > lower.y + 1 && AreaAt(level, upper.x, upper.y) != AreaAt(level, lower.x, lower.y);
    }

    /// <summary>
    /// Null outside the areas. Where areas overlap, the first in the list counts.
    /// </summary>
    public static MultiBoardBaseData? AreaAt(CandyLevelData level, int x, int y) =>
        level.multiBoardBase.Find(area => area.Contains(x, y));

    /// <summary>
    /// The position counts from the lower left square, [0,0], as in the moves of a lesson.
    /// </summary>
    private void Report(MyBoardItemSquareData square, string fault) => Faults.Add($"[{square.x},{square.y}]: {fault}");
}
