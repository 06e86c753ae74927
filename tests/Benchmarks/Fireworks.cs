/*
 * Two boards are built, set off by a single action and drawn frame by frame until they rest.
 * Measure owns the stage, the bursts and the clips, which both scenes share, and hands each scene
 * to Report as a pair: a function that creates the level, and an action that sets it off. Report
 * passes the pair to Play twice with different seeds and prints only the second round. Each level
 * runs on the stage's game clock, so advancing the stage's clocks moves the game and the picture
 * together.
 */
using System.Diagnostics;
using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Obstacles;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Art;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Benchmarks;

/// <summary>
/// The most demanding moments of play: 81 special sweets that all go off at once, and belts everywhere while jelly grows.
/// </summary>
internal static class Fireworks
{
    private const int Width = 540;
    private const int Height = 960;
    private const int TopRow = 8;
    private const int LastColumn = 8;

    public static void Measure(string name, DrawingSurface surface, string assets)
    {
        var log = Log.OfFaults(Console.WriteLine);
        using var gallery = new Gallery(Path.Combine(assets, "art"), null, log);
        using var lettering = new Lettering(Path.Combine(assets, "font", "Sugar-Bold.ttf"));
        using var stage = new Stage(new Clocks(), gallery, lettering);
        var bursts = new BurstLibrary(File.ReadAllText(Path.Combine(assets, "bursts.json")), log);
        var clips = ClipLibrary.Load(new(assets), log);
        Report("81 special sweets at once", FullOfSpecials, level =>
        {
            // The boosts are all used before the first frame is drawn, so their effects overlap
            // instead of following one another.
            foreach (var square in level.Board) level.PowerUps.UsePowerBoost(square.Pos);
        });
        Report("16 belts and jelly", FullOfBelts, level => level.Moves.TriggerMove());

        void Report(string what, Func<ulong, Clock, ClipLibrary, Log, Level> create, Action<Level> act)
        {
            // The first round loads the pictures and warms up the code.
            Play(seed: 1, create, act);
            // Pictures that the first round requested are awaited here, outside the timed loop, so
            // that loading them doesn't count as drawing.
            gallery.WaitForPictures();
            var times = Play(seed: 2, create, act);
            // The figures below are read by position in the sorted list: of 300 frames, index 150
            // is the median, 297 the 99 percent mark and 299 the longest. The action must leave
            // the board unsettled, as an empty list has no such positions.
            times.Sort();
            Console.WriteLine($"{name,-10} {Width,4} x {Height,4}: {what}: {times.Count} frames until rest, "
                + $"half take {times[times.Count / 2]:0.0} ms or less, "
                + $"99 of 100 {times[times.Count * 99 / 100]:0.0}, the longest {times[^1]:0.0}");
        }

        List<double> Play(ulong seed, Func<ulong, Clock, ClipLibrary, Log, Level> create, Action<Level> act)
        {
            // The level is disposed when Play returns, so each round has a board of its own while
            // the stage stays.
            using var level = create(seed, stage.Clocks.Game, clips, log);
            var board = new BoardView(level, stage, bursts, new Vector2(1060, 1060)) { Place = new(Stage.Width / 2, Stage.Height / 2) };
            stage.Root.Add(board);
            // Acts after the view is on the stage, so that the view is there when the effects
            // begin.
            act(level);
            var frames = new List<double>();
            while (!level.IsSettled)
            {
                var start = Stopwatch.GetTimestamp();
                // Game time moves by a fixed step however long the drawing took, so a slow machine
                // doesn't skip frames. The measured time covers the game's own work as well as the
                // drawing.
                stage.Clocks.Advance(1 / 60.0);
                stage.Draw(surface.Canvas, Width, Height);
                surface.Finish();
                frames.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            // The stage outlives the round, and a board left on it would be drawn in the next one
            // too.
            board.Remove();
            return frames;
        }
    }

    private static Level FullOfSpecials(ulong seed, Clock clock, ClipLibrary clips, Log log)
    {
        // Index i runs through the rows from the bottom: 0 to 8 are row 0, and 72 to 80 are row 8,
        // the only one that spawns sweets.
        var squares = Enumerable.Range(0, 81).Select(i =>
            new MyBoardItemSquareModel(new(i % 9, i / 9), clock) { Type = SquareEnum.Base, IsSpawnZone = i / 9 == TopRow });
        var colours = Enumerable.Range(1, 5).Select(colour => (Type: (DropItemType)colour, Weight: 100.0));
        var board = new MyBoardManager(width: 9, height: 9, squares, areas: [], clock);
        var level = new Level(board, new(colours), clock, new Dice(seed), clips, log);
        level.PowerUps = new MyPowerBoostHandler(level);
        DropItemType[] specials =
        [
            DropItemType.Bomb, DropItemType.RocketHorizontal, DropItemType.RocketVertical,
            DropItemType.Propeller, DropItemType.MultiColorBooster,
        ];
        // The level's own dice pick the specials, so the seed decides which one lies on which
        // square.
        foreach (var square in level.Board) level.Drops.CreateDropCandy(square, level.Dice.Pick(specials), isStable: true);
        level.Start();
        return level;
    }

    /// <summary>Belts in circles of four squares, and jelly in every second square of the last column.</summary>
    private static Level FullOfBelts(ulong seed, Clock clock, ClipLibrary clips, Log log)
    {
        var squares = Enumerable.Range(0, 81).Select(i => new MyBoardItemSquareModel(new(i % 9, i / 9), clock) { Type = SquareEnum.Base });
        var colours = Enumerable.Range(1, 6).Select(colour => (Type: (DropItemType)colour, Weight: 100.0));
        var board = new MyBoardManager(width: 9, height: 9, squares, areas: [], clock);
        var level = new Level(board, new(colours), clock, new Dice(seed), clips, log);
        ObstacleRules.AddTo(level);
        // Indexed by column % 2. In an even row, column 0 moves right and column 1 up; in the row
        // above, column 1 moves left and column 0 down, which closes the circle. Columns 0 to 7
        // and rows 0 to 7 hold 4 x 4 = 16 circles.
        ObstacleItemType[] lowerBelts = [ObstacleItemType.TransporterObstacleRight, ObstacleItemType.TransporterObstacleUp];
        ObstacleItemType[] upperBelts = [ObstacleItemType.TransporterObstacleDown, ObstacleItemType.TransporterObstacleLeft];
        foreach (var square in level.Board)
        {
            var column = square.Pos.SquareCol;
            var row = square.Pos.SquareRow;
            // Rows 0, 2, 4, 6 and 8 get jelly, and no sweet on the same square.
            if (column == LastColumn && row % 2 == 0)
            {
                level.Obstacles.CreateObstacleItem(square, ObstacleItemType.YellowJelly1);
                continue;
            }
            // Row 8 and the last column stay without belts, as 9 is odd and a circle needs pairs.
            // Their squares still get a sweet below.
            if (column < LastColumn && row < TopRow)
            {
                var belts = row % 2 == 0 ? lowerBelts : upperBelts;
                level.Obstacles.CreateObstacleItem(square, belts[column % 2]);
            }
            level.Drops.CreateDropCandy(square, DropItemType.RandomDropColor, isStable: true);
        }
        // Called once every belt is in place, and before the level starts.
        TransporterObstacleManager.AddTo(level, portals: []);
        level.Start();
        return level;
    }
}
