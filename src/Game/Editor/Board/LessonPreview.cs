/*
 * Builds the picture of one lesson step once, in the constructor: a dimmed layer with holes at the
 * lit squares, a numbered badge on each needed square, and an arrow and a bubble if the step has
 * them. Only the finger moves afterwards. The constructor stores the ends of its path, and Paint
 * places it from the clock alone.
 */
using System.Numerics;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Editor;

/// <summary>Shows a step of the lesson on the edited board, as the player will see it.</summary>
internal sealed class LessonPreview : Node
{
    private const double LoopTime = 1.2;

    private readonly Picture hand;
    /// <summary>
    /// Null when the step needs no squares. It is set together with the finger, and Paint relies on
    /// that.
    /// </summary>
    private readonly (Vector2 From, Vector2 To)? move;
    private readonly Sprite? finger;

    public LessonPreview(LevelEditorManager editor, EditorBoardView board, TutorialBaseData step)
    {
        var bench = editor.Bench;
        var ui = editor.App.Ui;
        var size = board.Plan.Square;
        hand = ui.Art["ui/Hand"];

        // Repeated positions and those without a square on the level are dropped. The half steps
        // lead from a square's centre to the corner where its hole starts.
        var litCorners = step.positions.DistinctBy(place => (place.x, place.y))
            .Where(place => editor.Level.SquareAt(new(place.x, place.y)) is not null)
            .Select(place => board.PointOf(place.x - 0.5, place.y + 0.5)).ToList();
        Add(new Dim
        {
            Size = board.Size,
            Colour = BenchInk.Ground.Fade(0.55f),
            Holes = litCorners.ConvertAll(at => new Hole(at.X, at.Y, size, size))
        });
        foreach (var corner in litCorners)
            Add(new Panel(bench.Art("MarkLit")) { Size = new(size + 12), Place = corner + new Vector2(size / 2) });

        // A swap is stored with its target first.
        var points = step.FindNeededSquares().Reverse().Select(place => board.PointOf(place.x, place.y)).ToList();
        foreach (var (index, point) in points.Index())
        {
            var number = bench.Say($"{index + 1}", Bench.Small, BenchInk.Ground);
            Add(new Row(0, number) { Fill = BenchInk.Gold, Corner = 15, Size = new(30), Place = point - new Vector2(size * 0.34f) });
        }
        if (points.Count > 0)
        {
            // Squares between the two ends get a badge but don't bend the path. With a single
            // square both ends are equal, and the finger stays put.
            move = (points[0], points[^1]);
            if (step.arrowPosition is { } arrow)
            {
                // An angle of 0 gives an offset of (0, size / 2), and 90 gives (size / 2, 0).
                var arrowOffset = Vector2.Transform(new(0, size / 2), Matrix3x2.CreateRotation(float.DegreesToRadians(-step.arrowAngle)));
                Add(new Sprite(bench.Art("IconUp")) { Size = new(40), Turn = step.arrowAngle })
                    .Place = board.PointOf(arrow.x, arrow.y) + arrowOffset;
            }
            finger = Add(new Sprite(hand) { Size = new Vector2(hand.Width, hand.Height) * 110 / hand.Height, Pivot = new(0.15f, 0.05f) });
        }

        if (!ui.Texts.Has($"Tutorial/{step.bubbleTranslationKey}")) return;
        var words = new Label(ui.Stage.Lettering, ui.Texts[$"Tutorial/{step.bubbleTranslationKey}"], 30) { Colour = Ink.Cocoa };
        Add(new Row(0, words)
        {
            Ground = bench.Art("Tooltip"),
            Padding = 24,
            MaxWidth = 300,
            Pivot = new(1, 0),
            Place = new(board.Width - 24, 24)
        });
    }

    protected override void Paint(Painter painter)
    {
        if (move is not { } path) return;

        // The finger arrives early, and rests at the end until the loop is over.
        var loopShare = Clock.Now / LoopTime % 1;
        // Reaches 1 at a share of 1 / 1.6 = 0.625, which is 0.75 into the loop of 1.2.
        var progress = Math.Min(1, loopShare * 1.6);
        finger!.Place = Vector2.Lerp(path.From, path.To, (float)AutoEase.QuadOut(progress));
    }
}
