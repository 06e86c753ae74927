using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;
using Motion = Dornapel.Game.Board.Motion;

namespace Dornapel.Game.LevelScreens;

/// <summary>The threads of a rainbow or of the glove. Each holds its sweet and grows thicker, and all snap when the sweets go.</summary>
internal sealed class RainbowThreads : Node
{
    private const double RaysOpenSeconds = 0.3;
    private const double SnapSeconds = 0.14;

    /// <summary>The time that a ring takes to close around a caught sweet.</summary>
    private const double RingSeconds = 0.14;

    /// <summary>The thickness of a thread, in squares.</summary>
    private const float Thickness = 0.32f;

    /// <summary>The size of the rays around the rainbow, in squares.</summary>
    private const float RaysSize = 4.5f;

    /// <summary>The size of the ring before it closes around a sweet, in squares.</summary>
    private const float OpenRingSize = 1.7f;
    private const float ClosedRingSize = 1.25f;

    /// <summary>The speed of the spark that runs along a thread, in squares a second.</summary>
    private const double SparkSpeed = 9;

    private static readonly Colour[] Colours =
        [
            Colour.Of("#ff4a5c"), Colour.Of("#ff9a2f"), Colour.Of("#ffe03a"),
            Colour.Of("#5fe03a"), Colour.Of("#3fb0ff"), Colour.Of("#c85cff"),
        ];

    private readonly Level level;
    private readonly BoardBrush brush;
    private readonly List<ThreadBundle> bundles = [];

    public RainbowThreads(Level level, BoardBrush brush)
    {
        this.level = level;
        this.brush = brush;
        level.Events.ClipStarted += AddThread;
        Life.AtEnd(() => level.Events.ClipStarted -= AddThread);
    }

    protected override void Paint(Painter painter)
    {
        var now = level.Clock.Now;
        var square = brush.Plan.Square;
        painter.Prepare(brush.Pictures["effects/Beam"], square, square);
        painter.Prepare(brush.Pictures["effects/Sparkle"], square, square);
        painter.Prepare(brush.Pictures["effects/Ring"], square, square);
        painter.Prepare(brush.Pictures["effects/RainbowRays"], RaysSize * square, RaysSize * square);
        // While its threads are out, a rainbow plays a clip that loops.
        foreach (var effect in level.Effects)
            if (effect is { Name: nameof(DropItemType.MultiColorBooster), Playing: { IsRunning: true, Clip.Loops: true } playing })
                DrawRays(painter, effect, now - playing.StartedAt);

        bundles.RemoveAll(bundle => now > bundle.SnapsAt + SnapSeconds);
        foreach (var bundle in bundles)
        {
            var tension = (float)Math.Clamp(1 - (bundle.SnapsAt - now) / MultiColorBoosterConsumer.Suspense, 0, 1);
            var snapped = Math.Max(0, now - bundle.SnapsAt) / SnapSeconds;
            for (var i = 0; i < bundle.Threads.Count; i++) Draw(painter, bundle.Threads[i], i, tension, (float)snapped);
        }
    }

    private void DrawRays(Painter painter, Effect rainbow, double age)
    {
        var place = brush.Plan.PointOf(rainbow.Place.X, rainbow.Place.Y);
        var side = RaysSize * brush.Plan.Square;
        var scale = (float)AutoEase.BackOut(Math.Min(1, age / RaysOpenSeconds));
        painter.Draw(brush.Pictures["effects/RainbowRays"], place.X, place.Y, side, side, scale, scale, (float)age * 220, isMoving: true);
    }

    /// <param name="snapped">The share of the thread that has already gone, from its start.</param>
    private void Draw(Painter painter, Motion thread, int number, float tension, float snapped)
    {
        var now = level.Clock.Now;
        var square = brush.Plan.Square;
        if (now < thread.StartedAt) return;

        var (x, y) = thread.At(now);
        var head = brush.Plan.PointOf(x, y);
        var tail = Vector2.Lerp(brush.Plan.PointOf(thread.From.X, thread.From.Y), head, snapped);
        var direction = head - tail;
        var middle = (head + tail) / 2;
        var length = direction.Length() / square;
        var turn = MathF.Atan2(-direction.Y, direction.X) * 180 / MathF.PI;
        var flicker = 0.2f * (float)Math.Sin(now * 30 + number * 2);
        var width = Thickness * (0.75f + flicker + 0.5f * tension) * (1 - snapped);
        var colour = Colours[number % Colours.Length];
        Put("effects/Beam", middle, length, width, turn, colour);
        Put("effects/Beam", middle, length, width * 0.3f, turn);
        if (snapped > 0) return;

        var heldFor = now - thread.EndsAt;
        var holdsSweet = heldFor > 0;
        var spark = holdsSweet ? (float)(heldFor * SparkSpeed / Math.Max(1, length) % 1) : 1;
        Put("effects/Sparkle", tail + direction * spark, 0.6f, 0.6f, (float)now * 300);
        if (!holdsSweet) return;

        var ring = float.Lerp(OpenRingSize, ClosedRingSize, (float)Math.Min(1, heldFor / RingSeconds));
        Put("effects/Ring", head, ring, ring, angle: 0, colour);

        void Put(string picture, Vector2 place, float scaleX, float scaleY, float angle, Colour tint = default) =>
            painter.Draw(brush.Pictures[picture], place.X, place.Y, square, square, scaleX, scaleY, angle, tint: tint, isMoving: true);
    }

    private void AddThread(BoardItem item, Playing playing)
    {
        if (item is not Effect { Name: MultiColorBoosterConsumer.Thread, Motion: { } thread }) return;
        var bundle = bundles.Find(bundle => bundle.Threads[0].From == thread.From && bundle.SnapsAt > level.Clock.Now);
        if (bundle is null)
        {
            bundle = new();
            bundles.Add(bundle);
        }
        bundle.Threads.Add(thread);
        bundle.SnapsAt = Math.Max(bundle.SnapsAt, thread.EndsAt + MultiColorBoosterConsumer.Suspense);
    }

    /// <summary>The threads that start from the same square.</summary>
    private sealed class ThreadBundle
    {
        public List<Motion> Threads { get; } = [];

        public double SnapsAt { get; set; }
    }
}
