using System.Text.Json;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Obstacles;

/// <summary>Random levels with all kinds of items, played at random: no mix may hang, or take away what a goal needs.</summary>
public class MixedBoardTests
{
    private const int Size = 8;

    private const int PortalExitColumn = 5;

    private static readonly string[] Things =
    [
        .. ObstacleKinds.Everything.Where(kind => kind.Type != ObstacleItemType.ItemBlockPlaceholderEnum && !kind.IsStaticObstacle)
            .Select(kind => kind.HoldsDrop ? $"{kind.Name} RedColor" : kind.Name),
        "PinkJelly2 PinkFruit", "PinkJelly5 Bomb", "CrossRope1 FlyBalloon2", "IceObstacleLayer2 Penguin", "YellowJelly1",
        "balloonSpawnPoint RedColor",
        .. Enum.GetNames<DropItemType>().Where(name => DropKinds.Exists(Enum.Parse<DropItemType>(name))),
    ];

    private static readonly string[] Ground =
    [
        "BackCarpet", "RopeUp", "RopeLeft", "RopeRight BreakableRopeDown", "BreakableRopeUp", "BreakableRopeLeft",
        "BreakableRopeRight BreakableRopeUp", "exitPoint",
    ];

    [Fact]
    public void Any_mix_comes_to_rest_and_keeps_what_its_goals_need_and_is_repeatable()
    {
        for (ulong seed = 0; seed < 100; seed++) Assert.Equal(Play(seed), Play(seed));
    }

    [Fact]
    public void No_goal_item_is_lost_on_the_way_through_several_areas()
    {
        for (ulong seed = 0; seed < 200; seed++) Play(seed, hasAreas: true);
    }

    private static string Play(ulong seed, bool hasAreas = false)
    {
        var chance = new Dice(seed);
        var data = RandomLevel(chance, hasAreas);
        var warnings = new List<string>();
        var log = Log.OfFaults(warnings.Add);
        using var play = new MyCandyLevelMaster(data, seed, new Clock(), ClipLibrary.Load(new(TestBoard.Assets), log), log);
        var level = play.Level;
        level.Start();

        // Unlike a designer's level, a random one may start with guests on exits and with matches. They are cleared first.
        foreach (var square in level.Board.GetAllSquares) level.Gravity.FindExitPoint(square);
        level.Matches.CheckAll();

        var story = new HashCode();
        for (var move = 0; move < 40 && level.State != BoardStateEnum.Complete; move++)
        {
            var pos = new MyBoardItemSquarePosition(chance.Next(Size), chance.Next(Size));
            if (chance.Next(2) == 0 && level.Search.CheckSwapHint(chance) is { } hint)
                level.Controls.OnSwap(hint.PrimaryPosition, hint.TargetPosition - hint.PrimaryPosition);
            else if (!level.Controls.OnDoubleClick(pos)) level.Controls.OnSwap(pos, chance.Pick(FourNeighbours));
            level.Clock.Advance(chance.Next() * 0.5);
            if (move % 4 != 0) continue;
            do
            {
                TestBoard.Rest(level);
                play.Goals.CheckTargetCompleteTest();
                while (play.Areas.IsBoardMoving) level.Clock.Advance(0.25);
            }
            while (!level.IsSettled);
            var when = $"seed {seed}, move {move}";
            TestBoard.AssertAtRest(level, when);
            AssertGoalsCanBeMet(play, when);
            story.Add(level.Board.Fingerprint());
        }
        Assert.Empty(warnings);
        return $"seed {seed}: {story.ToHashCode()}";
    }

    private static CandyLevelData RandomLevel(Dice chance, bool hasAreas)
    {
        // In the legend, Greek letters stand for things, and Cyrillic ones for what lies on the ground.
        var things = Enumerable.Range(0, 12).Select(letter => (char)('\u0391' + letter)).ToList();
        var ground = Enumerable.Range(0, Ground.Length).Select(letter => (char)('\u0430' + letter)).ToList();
        var legend = things.ToDictionary(letter => $"{letter}", _ => chance.Pick(Things));
        for (var i = 0; i < ground.Count; i++) legend.Add($"{ground[i]}", Ground[i]);
        legend.Add("1", "beltPortal1 TransporterObstacleRight");
        legend.Add("i", "portalIn1");
        legend.Add("u", "portalOut1");
        var hasBelts = chance.Next(2) == 0;
        var board = Map(ThingIn);

        // The portal's exit is in the lowest row, and needs a hole above it.
        if (!hasBelts) board[^2] = board[^2].Remove(PortalExitColumn, 1).Insert(PortalExitColumn, " ");
        var groundMap = Map(_ => chance.Next(8) == 0 ? chance.Pick(ground) : '.');
        var passageMap = hasBelts ? RandomBelts(chance) : RandomPortal(chance);
        string[][] over = [groundMap, passageMap];
        var text = JsonSerializer.Serialize(new { moves = 999, colours = "bgypor", legend, board, over });
        var level = LevelReader.Read("mixed", text);
        if (hasAreas) AddAreas(level, chance);
        // Goals that share a supply are not asked for together.
        foreach (var goal in Enum.GetValues<Match3TargetItemEnum>().Except([Match3TargetItemEnum.BlueCup2, Match3TargetItemEnum.IceLayer2]))
            if (EditorTargetCounterSystem.GetTotalTargetCount(goal, level) is > 0 and var amount)
                level.targetItems.Add(new() { type = goal, targetItemAmount = Math.Min(amount, 999) });
        return level;

        string[] Map(Func<int, char> letterIn) =>
            [.. Enumerable.Range(0, Size).Select(row => string.Concat(Enumerable.Range(0, Size).Select(_ => letterIn(row))))];

        char ThingIn(int row)
        {
            if (chance.Next(4) == 0) return chance.Pick(things);

            // Holes would interrupt belts. A portal's ends are in odd rows, so the holes are in even ones.
            return chance.Next(6) == 0 && row % 2 == 0 && !hasBelts ? ' ' : '.';
        }
    }

    /// <summary>
    /// The first areas hold little, but have special sweets to clear it, so that play soon moves on. Each area stands on boxes. Until these
    /// break, they keep sweets from falling into the area below.
    /// </summary>
    private static void AddAreas(CandyLevelData level, Dice chance)
    {
        level.multiBoardBase = RandomAreas(chance);
        foreach (var (index, area) in level.multiBoardBase.Index())
        {
            var isLastArea = index == level.multiBoardBase.Count - 1;
            foreach (var square in level.squaresItem)
            {
                if (square.squareType != SquareEnum.Base || !area.Contains(square.x, square.y)) continue;

                // Most squares in the lowest row of an area get a box, unless that is the lowest row of the board.
                var isFloor = square.y == area.startY && square.y > 0 && chance.Next(8) > 0;
                if (!isFloor && isLastArea) continue;
                square.obstaclesItemData.RemoveAll(layer => ObstacleKinds.Exists(layer.obstacleType)
                    || layer.obstacleType == ObstacleItemType.BackCarpet);
                square.balloonSpawnPoint = false;
                square.dropItemData = new() { dropType = isFloor ? DropItemType.None : PickDrop() };
                if (isFloor || chance.Next(16) == 0) square.obstaclesItemData.Add(new() { obstacleType = ObstacleItemType.SimpleBox1 });
            }
        }

        DropItemType PickDrop() => chance.Next(5) == 0
            ? chance.Pick([DropItemType.Bomb, DropItemType.RocketVertical, DropItemType.Propeller])
            : DropItemType.RandomDropColor;
    }

    /// <summary>Divides the board into two halves or four quarters, which are played in a random order.</summary>
    private static List<MultiBoardBaseData> RandomAreas(Dice chance)
    {
        var (width, height) = chance.Next(3) switch { 0 => (Size, Size / 2), 1 => (Size / 2, Size), _ => (Size / 2, Size / 2) };
        var isSeparated = chance.Next(2) == 0;
        var areas = (
            from x in Enumerable.Range(0, Size / width)
            from y in Enumerable.Range(0, Size / height)
            select new MultiBoardBaseData
            {
                startX = x * width,
                startY = y * height,
                endX = (x + 1) * width - 1,
                endY = (y + 1) * height - 1,
                isSeparated = isSeparated,
            }).ToList();
        chance.Shuffle(areas);
        return areas;
    }

    /// <summary>A closed loop of belts of a random size, and a belt along the lowest row, whose ends are joined by a portal.</summary>
    private static string[] RandomBelts(Dice chance)
    {
        var left = chance.Next(3);
        var right = chance.Next(3, Size);
        var top = chance.Next(3);
        var bottom = chance.Next(3, Size - 1);
        var rows = Enumerable.Range(0, Size).Select(_ => new string('.', Size).ToCharArray()).ToArray();
        for (var column = left; column <= right; column++)
        {
            rows[top][column] = '>';
            rows[bottom][column] = '<';
        }
        for (var row = top; row <= bottom; row++)
        {
            rows[row][left] = row == top ? '>' : '^';
            rows[row][right] = row == bottom ? '<' : 'v';
        }
        rows[^1] = "1>>>>>>1".ToCharArray();
        return [.. rows.Select(row => new string(row))];
    }

    /// <summary>A portal from a random square in the upper half to the lowest row.</summary>
    private static string[] RandomPortal(Dice chance)
    {
        var rows = Enumerable.Range(0, Size).Select(_ => new string('.', Size).ToCharArray()).ToArray();
        rows[2 * chance.Next(Size / 4) + 1][chance.Next(Size)] = 'i';
        rows[^1][PortalExitColumn] = 'u';
        return [.. rows.Select(row => new string(row))];
    }

    private static void AssertGoalsCanBeMet(MyCandyLevelMaster play, string when)
    {
        var board = play.Level.Board;

        // The level as it is now, without the areas that the player has left behind.
        var remaining = new CandyLevelData
        {
            numberOfDrop = play.Data.numberOfDrop,
            multiBoardBase = [.. play.Data.multiBoardBase.Skip(board.LastFinishedArea)],
            squaresItem = [.. board.GetAllSquares.Select(Read)],
        };
        foreach (var goal in play.Goals.Targets)
        {
            // Balloons can escape, and not every random level makes new ones.
            if (goal.Type == Match3TargetItemEnum.Balloon) continue;
            var ladybugs =
                goal.Type == Match3TargetItemEnum.JarRedBug ? board.GetAllSquares.Count(square => square.HasRedBugOnCandy) : 0;
            var supply = EditorTargetCounterSystem.GetTotalTargetCount(goal.Type, remaining) + ladybugs;
            Assert.True(supply >= goal.Left, $"{when}: the goal still needs {goal.Left} {goal.Type}, but the board has only {supply}");
        }

        MyBoardItemSquareData Read(MyBoardItemSquareModel square)
        {
            // In an area that the player has left, only the spawners still count: their items can fall into the next area.
            var isLeftBehind = board.IsMultipleBoard && square.MultiBoardIndex <= board.LastFinishedArea;
            var drop = isLeftBehind ? null : square.Drop;
            var obstacles = isLeftBehind ? [] : ObstaclesOn(square);
            return new()
            {
                x = square.Pos.SquareCol,
                y = square.Pos.SquareRow,
                squareType = square.Type,
                spawn = square.IsSpawnZone,
                balloonSpawnPoint = square.IsBalloonSpawnPoint,
                dropItemData = new() { dropType = drop?.Type ?? DropItemType.None },
                obstaclesItemData = [.. obstacles.Select(type => new BoardCandyObstacleItemData { obstacleType = type })],
            };
        }
    }

    private static IEnumerable<ObstacleItemType> ObstaclesOn(MyBoardItemSquareModel square)
    {
        foreach (var obstacle in square.Container?.ObstaclesItemModel ?? []) yield return obstacle.Type;
        if (square.BackCarpet is not null) yield return ObstacleItemType.BackCarpet;
        if (square.Belt is not null) yield return ObstacleItemType.TransporterObstacleUp;
    }
}
