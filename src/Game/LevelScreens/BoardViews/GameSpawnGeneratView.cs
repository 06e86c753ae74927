/*
 * Draws a machine above each spawn square whose pattern is a generator, and animates it when an
 * item comes out. The constructor fixes the machines and their thumbnails once, then subscribes to
 * the spawner. The event handler only notes the picture and the level time for the square. Paint
 * derives the squeeze, the fall and the regrowth from the age of that note, so no animation has to
 * be advanced or ended.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The machines above the board that make special items. Each shows in its window what it makes.</summary>
internal sealed class GameSpawnGeneratView : Node
{
    private const int MaxThumbnails = 3;

    /// <summary>The time that a new item takes to fall out of the window.</summary>
    private const double DropSeconds = 0.22;

    /// <summary>The time after which the machine is at rest, and its window shows the item again.</summary>
    private const double ActionSeconds = 0.5;

    /// <summary>The height of a machine above the middle of its square, so that it stands on the frame.</summary>
    private const double AboveSquare = 0.62;
    private const float MachineScale = 0.8f;

    private readonly Level level;
    private readonly BoardBrush brush;
    private readonly Stage stage;
    private readonly List<(MyBoardItemSquarePosition Pos, List<Picture> Thumbnails)> machines = [];
    /// <summary>
    /// Holds one entry per square. A second item within ActionSeconds overwrites it and restarts
    /// the animation. Old entries stay, but their age gives them no effect.
    /// </summary>
    private readonly Dictionary<MyBoardItemSquarePosition, (Picture Picture, double Time)> latestDrops = [];

    public GameSpawnGeneratView(Level level, BoardBrush brush, Stage stage)
    {
        this.level = level;
        this.brush = brush;
        this.stage = stage;
        foreach (var square in level.Board.GetAllSquares)
            if (square is { IsSpawnZone: true, SpawnPatternType: { IsGenerator: true } pattern })
                CreateGeneratorNow(square.Pos, pattern);
        level.Spawner.Generated += AnimateDropSpawn;
        // Without this the spawner would keep a reference to the view and go on calling it after
        // its life has ended.
        Life.AtEnd(() => level.Spawner.Generated -= AnimateDropSpawn);
    }

    protected override void Paint(Painter painter)
    {
        foreach (var (pos, thumbnails) in machines)
        {
            // A square without an entry gets minus infinity, so its age is infinite, the time
            // tests below fail and the machine stands still.
            var (dropped, time) = latestDrops.GetValueOrDefault(pos, (null!, double.NegativeInfinity));
            var age = level.Clock.Now - time;
            var progress = age / ActionSeconds;
            // One and a half sine waves that fade to zero at ActionSeconds. After a sixth of that
            // time the squeeze is 0.12 * 1 * 5/6 = 0.1, so the scale is 0.88 across and 0.72
            // upwards.
            var squeeze = progress < 1 ? (float)(0.12 * Math.Sin(progress * Math.PI * 3) * (1 - progress)) : 0;
            var machine = Stance.At(pos.SquareCol, pos.SquareRow + AboveSquare) with
            {
                ScaleX = MachineScale * (1 + squeeze),
                ScaleY = MachineScale * (1 - squeeze),
            };
            brush.Draw(painter, brush.Pictures["board/Spawner"], machine);

            for (var i = 0; i < thumbnails.Count; i++)
            {
                var size = thumbnails.Count == 1 ? 0.42f : 0.3f;
                // Centres the row on the machine: three thumbnails sit at -0.2, 0 and 0.2 squares,
                // two at -0.1 and 0.1.
                var slot = Stance.At(machine.X + (i - (thumbnails.Count - 1) / 2.0) * 0.2, machine.Y + 0.02).Grown(size);
                // Y grows upwards, so subtracting makes the thumbnail fall. It has faded out by
                // DropSeconds, and the next branch grows it back from nothing in the remaining
                // 0.28 seconds.
                if (thumbnails[i] == dropped && age < DropSeconds)
                    slot = slot with { Y = slot.Y - 0.6 * AutoEase.QuadIn(age / DropSeconds), Opacity = 1 - (float)(age / DropSeconds) };
                else if (thumbnails[i] == dropped && age < ActionSeconds)
                    slot = slot.Grown((float)AutoEase.BackOut((age - DropSeconds) / (ActionSeconds - DropSeconds)));
                brush.Draw(painter, thumbnails[i], slot);
            }
        }
    }

    /// <summary>
    /// Duplicates are removed before the cut, so they use up no slot. Drops come before obstacles:
    /// with two different drops and two obstacles, the second obstacle isn't shown.
    /// </summary>
    private void CreateGeneratorNow(MyBoardItemSquarePosition pos, CandySpawnPatternModel pattern) =>
        machines.Add((pos, [.. WhatIsMade(pattern).Distinct().Take(MaxThumbnails)]));

    private IEnumerable<Picture> WhatIsMade(CandySpawnPatternModel pattern)
    {
        // A machine without a pattern makes the items whose number the level limits.
        var isForLimitedItems = pattern is { PatternItems.Count: 0, IsImmediateSpawnAvailable: true };
        var drops = isForLimitedItems ? level.Limits.Drops.Limited : pattern.PatternItems.Select(item => item.DropItemType);
        var obstacles = isForLimitedItems
            ? level.Limits.Obstacles.Limited.Where(type => type != ObstacleItemType.CoinObstacle)
            : pattern.PatternItems.Select(item => item.ObstacleItemType);
        // PictureOf gives null for types that a generator can't show, and OfType drops those
        // nulls.
        return drops.Select(PictureOf).Concat(obstacles.Select(PictureOf)).OfType<Picture>();
    }

    private Picture? PictureOf(DropItemType type) => IsAllowedDropType(type) ? brush.Pictures.Of(type) : null;

    private Picture? PictureOf(ObstacleItemType type) => IsAllowedObstacleType(type) ? brush.Pictures.Of(type) : null;

    private static bool IsAllowedDropType(DropItemType type) => DropKinds.Exists(type) && DropKinds.Get(type).IsGeneratorType;

    private static bool IsAllowedObstacleType(ObstacleItemType type) =>
        ObstacleKinds.Exists(type) && ObstacleKinds.Get(type).IsGeneratorType;

    private void AnimateDropSpawn(MyBoardItemSquareModel square, CandySpawnPatternItem item)
    {
        // Items that aren't shown in the window come out without an animation.
        var shown = machines.Find(machine => machine.Pos == square.Pos).Thumbnails ?? [];
        Picture?[] thumbnails = [PictureOf(item.DropItemType), PictureOf(item.ObstacleItemType)];
        // The drop is tried before the obstacle. Without a match the sound is skipped too.
        if (thumbnails.OfType<Picture>().FirstOrDefault(shown.Contains) is not { } picture) return;
        latestDrops[square.Pos] = (picture, level.Clock.Now);
        stage.Sound("GeneratorAction");
    }
}
