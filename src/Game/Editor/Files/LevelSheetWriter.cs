using System.Text;
using System.Text.Json.Nodes;
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>Writes a level in the form that designers use: a map of letters, with a legend.</summary>
/// <param name="stored">The names of the fields that are written in their stored form instead.</param>
internal sealed class LevelSheetWriter(LevelDraft draft, HashSet<string> stored)
{
    private const string UnreservedLetters = "xsaedfhijklmnqtuwzACDEFGHJKLMNOQRSTUVWXYZ123456789+=~%&$@!?:;()[]{}/|";

    private static readonly string[] BlockFields =
    [
        nameof(CandyLevelData.squareGroupBlocks), nameof(CandyLevelData.candyCollectorBlockData),
        nameof(CandyLevelData.IceFreezerBlockData),
        nameof(CandyLevelData.chocolateBlockItem), nameof(CandyLevelData.ChocoKulfiBuckets), nameof(CandyLevelData.WoodCutterBlocks),
        nameof(CandyLevelData.BlueCartoonBlocks), nameof(CandyLevelData.PillerBalloonBlocks),
    ];

    private readonly CandyLevelData level = draft.Level;
    private readonly Dictionary<string, char> letters = [];
    private readonly Dictionary<Square, char> blockLetters = [];
    private readonly HashSet<char> usedLetters = [];
    private readonly JsonObject legend = [];
    private readonly JsonObject spawners = [];
    private readonly JsonObject blocks = [];

    /// <summary>The fields of the file, in the order in which they are written.</summary>
    /// <param name="rest">The stored fields of the level, without its squares.</param>
    public JsonObject Fields(JsonObject rest)
    {
        var sheet = new JsonObject();
        rest.Remove(nameof(level.boardWidth));
        rest.Remove(nameof(level.boardHeight));
        if (TryTake(nameof(level.totalMoves))) sheet["moves"] = level.totalMoves;
        var defaultColours = new LevelSheet().colours;
        var colours = string.Concat(level.numberOfDrop.dropItemTypes.Select(type => LevelSheetReader.LetterOf($"{type}")));
        if (TryTake(nameof(level.numberOfDrop)) && colours != defaultColours) sheet["colours"] = colours;
        if (TryTake(nameof(level.targetItems)))
            sheet["goals"] = TableOf(level.targetItems.Select(goal => ($"{goal.type}", (JsonNode)goal.targetItemAmount)));
        if (TryTake(nameof(level.tutorialBaseData)) && level.tutorialBaseData.Count > 0)
            sheet["lesson"] = TableOf(level.tutorialBaseData.Select(step => (MoveOf(step), (JsonNode)step.bubbleTranslationKey)));

        if (!stored.Overlaps(BlockFields))
        {
            foreach (var name in BlockFields) rest.Remove(name);
            foreach (var block in LevelBlocks.Of(level).Where(block => !block.IsHidden)) AddBlock(block);
        }
        var words = WordsBySquare(TryTake);
        // Also fills the legend and the spawners.
        var (board, underBlocks) = WriteMaps(words);

        foreach (var (name, table) in new[] { ("legend", legend), ("spawners", spawners), ("blocks", blocks) })
            if (table.Count > 0) sheet[name] = table;
        foreach (var (name, value) in rest) sheet[name] = value?.DeepClone();
        sheet["board"] = board;
        // "over" is a list of maps laid over the board. This one tells what lies under the blocks.
        if (underBlocks is not null) sheet["over"] = new JsonArray(underBlocks);
        return sheet;

        // Takes a field out of the rest, unless it has to be written in its stored form.
        bool TryTake(string field)
        {
            if (stored.Contains(field)) return false;
            rest.Remove(field);
            return true;
        }
    }

    private static JsonObject TableOf(IEnumerable<(string Name, JsonNode Value)> rows) =>
        new(rows.DistinctBy(row => row.Name).Select(row => KeyValuePair.Create(row.Name, (JsonNode?)row.Value)));

    private static string MoveOf(TutorialBaseData step)
    {
        var target = step.primaryPosition ?? new();
        var start = step.secondaryPosition ?? new();

        // A temporary step points at the panel of the goals or of the moves.
        if (step.tutorialType == TutorialType.Temporary) return step.highlightTargets ? "goals" : "moves";
        var booster = TutorialBaseData.Boosters.GetValueOrDefault(step.tutorialType);
        return step.tutorialType == TutorialType.Swap
            ? new WrittenMove(booster, new(start.x, start.y), new(target.x, target.y)).ToString()
            : new WrittenMove(booster, new(target.x, target.y), To: null).ToString();
    }

    /// <summary>The words for portals, belt portals and hidden pieces, by their squares.</summary>
    private ILookup<Square, string> WordsBySquare(Func<string, bool> tryTake)
    {
        var words = new List<(Square At, string Word)>();
        if (tryTake(nameof(level.candyPortalData)))
        {
            foreach (var (index, portal) in level.candyPortalData.Index())
                words.AddRange((new(portal.inX, portal.inY), $"portalIn{index + 1}"),
                    (new(portal.outX, portal.outY), $"portalOut{index + 1}"));
        }
        if (tryTake(nameof(level.transporterObstaclePortals)))
            words.AddRange(level.transporterObstaclePortals.Select(end => (new Square(end.x, end.y), $"beltPortal{end.index}")));
        if (tryTake(nameof(level.ChocoKulfis)))
            words.AddRange(level.ChocoKulfis.Select(piece => (new Square(piece.x, piece.y), $"{piece.ChocoKulfiType}")));
        return words.ToLookup(word => word.At, word => word.Word);
    }

    private void AddBlock(PlacedBlock block)
    {
        var letter = TakeLetter(preferred: $"{block.Type}"[..1]);
        // Properties that this kind of block doesn't use get their defaults, which aren't written.
        blocks[$"{letter}"] = LevelWriter.NodeOf(new BlockSheet
        {
            SquareGroupBlockType = block.Type,
            itemAmount = block.BlockAmount,
            secondaryItemsAmount = [.. block.SecondAmounts],
            dropTypes = [.. block.BlockDrops],
            spawnPatternData = block.Pattern ?? new(),
            durability = block.Type == SquareGroupBlockType.ChocoKulfiBlock ? block.Durability : 1,
            Direction = block.IsLine ? block.Direction : default,
            targetType = block.Target,
        });

        // Leaves out the block's place, which the map shows, and puts its type first.
        var written = blocks[$"{letter}"]!.AsObject();
        written.Remove("x");
        written.Remove("y");
        written.Remove(nameof(SquareGroupBlockType));
        written.Insert(0, nameof(SquareGroupBlockType), $"{block.Type}");
        foreach (var at in block.Squares()) blockLetters[at] = letter;
    }

    /// <summary>Writes the board, and a second map for the squares under blocks, which is null if nothing lies there.</summary>
    private (JsonArray Board, JsonArray? UnderBlocks) WriteMaps(ILookup<Square, string> placed)
    {
        const char hole = ' ';
        const char plain = '.';
        var tops = LevelSheetReader.FindTops(level).ToHashSet();
        var board = new JsonArray();
        var underBlocks = new JsonArray();
        var isAnythingUnderBlocks = false;
        foreach (var row in level.squaresItem.Chunk(level.boardWidth).Reverse())
        {
            var boardLine = new StringBuilder();
            var lineUnderBlocks = new StringBuilder();
            foreach (var square in row)
            {
                var isBase = square.squareType == SquareEnum.Base;
                var isBlock = blockLetters.TryGetValue(square.Pos, out var blockLetter) && isBase;
                var words = WordsOf(square, isBlock, tops.Contains(square), placed[square.Pos]);
                var letter = !isBase ? hole
                    : words == "" && square.spawnPattern is null ? plain
                    : LetterOf(words, square.spawnPattern);
                boardLine.Append(isBlock ? blockLetter : letter);
                lineUnderBlocks.Append(isBlock ? letter : isBase ? plain : hole);
                isAnythingUnderBlocks |= isBlock && letter != plain;
            }
            board.Add(boardLine.ToString());
            underBlocks.Add(lineUnderBlocks.ToString());
        }
        return (board, isAnythingUnderBlocks ? underBlocks : null);
    }

    private static string WordsOf(MyBoardItemSquareData square, bool isBlock, bool isTop, IEnumerable<string> placed)
    {
        var words = new List<string>();
        var usualDrop = isBlock || square.HasClosedObstacle ? DropItemType.None : DropItemType.RandomDropColor;
        if (square.Drop != usualDrop)
            words.Add(square.Drop == DropItemType.None ? "empty" : $"{square.Drop}");
        words.AddRange(square.Obstacles.Select(type => $"{type}"));
        words.AddRange(SquareFlag.All.Where(flag => flag != SquareFlag.Spawn && flag.Get(square)).Select(flag => flag.Word));
        if (square.rotationValue > 0) words.Add($"turn{square.rotationValue}");
        words.AddRange(placed);
        var spawnsByDefault = square.spawnPattern is not null || (isTop && !words.Exists(word => word.StartsWith("portalOut")));
        if (square.spawn != spawnsByDefault) words.Add(square.spawn ? "spawn" : "noSpawn");
        return string.Join(' ', words);
    }

    private char LetterOf(string words, CandySpawnPatternTypeData? pattern)
    {
        if (pattern is null && LevelSheetReader.LetterOf(words) is { } usual) return usual;
        var spawner = pattern is null ? null : LevelWriter.NodeOf(pattern);
        var meaning = words + spawner?.ToJsonString();
        if (letters.TryGetValue(meaning, out var letter)) return letter;

        // The letter that the file's own legend has for these words.
        var ownLetter = draft.Legend
            .Where(entry => entry.Value == words && entry.Key.Length == 1 && !usedLetters.Contains(entry.Key[0]))
            .Select(entry => entry.Key[0]).FirstOrDefault(UnreservedLetters.Contains);
        letter = ownLetter != '\0' ? ownLetter : TakeLetter(pattern is null ? PreferredLetters(words) : "sS");
        letters[meaning] = letter;
        usedLetters.Add(letter);
        if (spawner is not null) spawners[$"{letter}"] = spawner;
        if (words != "") legend[$"{letter}"] = words;
        return letter;
    }

    /// <summary>Letters that are easy to remember: the number of layers for a box, x for an exit, else the initial.</summary>
    private static string PreferredLetters(string words) => words.Split(' ') switch
    {
        ["exitPoint"] => "x",
        [.., "exitPoint"] => "X",
        [var box] when box.StartsWith("SimpleBox", StringComparison.Ordinal) => box[^1..],
        _ => $"{char.ToLowerInvariant(words[0])}{char.ToUpperInvariant(words[0])}",
    };

    /// <summary>
    /// Takes the first preferred letter that is free, or else any free letter. Letters of the file's own legend keep their meaning.
    /// </summary>
    private char TakeLetter(string preferred)
    {
        // A board may have more kinds of squares than a keyboard has keys. The others get Chinese characters.
        var beyond = Enumerable.Range('\u4e00', LevelCheck.MaxBoardSize * LevelCheck.MaxBoardSize * 2).Select(code => (char)code);
        var letter = preferred.Where(UnreservedLetters.Contains).Concat(UnreservedLetters).Concat(beyond)
            .First(free => !draft.Legend.ContainsKey($"{free}") && !usedLetters.Contains(free));
        usedLetters.Add(letter);
        return letter;
    }
}
