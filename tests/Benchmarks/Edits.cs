/*
 * Opens the level editor on a small and on the largest board, and clicks squares through the
 * normal input path. It times the edits, the frame after each and the start of a test play. Settle
 * runs first so that loading pictures isn't counted, and again inside the last measurement,
 * because there the wait is part of the result.
 */
using System.Diagnostics;
using System.Text;
using Dornapel.Game;
using Dornapel.Game.Board;
using Dornapel.Game.Editor;
using Dornapel.Game.Levels;
using Dornapel.Platform.Input;
using Dornapel.Platform.Logging;

namespace Dornapel.Benchmarks;

/// <summary>The time until an edit is drawn with its goal check, and until the board of a test play appears.</summary>
internal static class Edits
{
    private const int Strokes = 200;

    public static void Measure(DrawingSurface surface)
    {
        foreach (var side in (int[])[9, LevelCheck.MaxBoardSize])
        {
            using var session = new Session(new());
            // Levels live in memory, so no disk access disturbs the times and no real level is
            // changed.
            var levels = new MemoryFileStore();
            levels.Write("1.json", Encoding.UTF8.GetBytes(LevelWriter.WriteStored(CandyEditorLevelController.NewLevel(side, side))));
            var files = new LevelFiles(game: levels, own: levels, named: levels, profiles: new(new(), Log.Silent));
            var screen = LevelEditorUIManager.Open(session.App, files, new(1));
            // The tool is chosen once. After that a left click draws with it and a right click
            // erases.
            screen.Manager.Tools.SetCurrentTool(EditorSection.Obstacles, Match3ToolData.NewObstacleType(ObstacleItemType.SimpleBox1));
            var edits = new List<double>();
            var frames = new List<double>();
            Settle();
            // Draws a box on one square after another, except in the last row, and erases it again.
            for (var i = 0; i < Strokes; i++)
            {
                // Two strokes share a square: 0 draws on the first and 1 erases it. On a board of
                // side 9, square 10 is column 1, row 1. Square 72 would be in the last row, index
                // 8, and the remainder by 8 takes it back to row 0.
                var square = i / 2;
                var place = screen.Board.SurfaceOf(square % side, square / side % (side - 1));
                var button = i % 2 == 0 ? PointerButton.Left : PointerButton.Right;
                // Down and up together make one click, so the time covers the whole edit but not
                // its drawing.
                edits.Add(Time(() =>
                {
                    session.Input.Take(new Pointer(PointerPhase.Down, place, Button: button));
                    session.Input.Take(new Pointer(PointerPhase.Up, place, Button: button));
                }));
                frames.Add(Time(() => Draw()));
            }
            // The fastest of 20 frames without an edit is the one least disturbed by other work,
            // and so the best base for comparison.
            var frameAtRest = Enumerable.Range(0, 20).Min(_ => Time(() => Draw()));
            var test = Time(() =>
            {
                TestPlay.StartMatch3(screen.Manager);
                Settle();
            });
            Console.WriteLine($"An edit on {side} x {side} squares: {Median(edits):0.0} ms, and its frame "
                + $"{Median(frames):0.0} (at rest {frameAtRest:0.0}); a test play is drawn whole after {test:0} ms");

            bool Draw() => session.Stage.Draw(surface.Canvas, 1600, 900);

            // Repeats until a frame was drawn with all its pictures, since a frame can ask for new
            // ones.
            void Settle()
            {
                // The first frame determines the size of the pictures.
                Draw();
                bool isComplete;
                do
                {
                    session.Stage.Gallery.WaitForPictures();
                    isComplete = Draw();
                }
                while (!isComplete);
            }
        }
    }

    /// <summary>
    /// With an even count this takes the upper of the two middle values: index 100 of 200.
    /// </summary>
    private static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);

    private static double Time(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
