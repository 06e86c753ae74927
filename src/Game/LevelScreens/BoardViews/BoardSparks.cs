using System.Numerics;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.LevelScreens;

/// <summary>The crumbs, flashes, trails and sounds that the clips on the board trigger.</summary>
internal sealed class BoardSparks : Node
{
    /// <summary>The size of a square for which bursts are designed.</summary>
    private const float UsualSquare = 113;

    /// <summary>The distance in squares that the board jumps, and the duration in seconds.</summary>
    private static readonly Dictionary<string, (float CameraShakeStrength, double CameraShakeDuration)> Kicks = new()
    {
        ["SmallKick"] = (0.035f, 0.15),
        ["Kick"] = (0.08f, 0.25),
        ["BigKick"] = (0.16f, 0.25),
    };

    private readonly Level level;
    private readonly BoardView board;
    private readonly Stage stage;
    private readonly BurstLibrary bursts;
    private readonly Particles particles;
    private readonly List<(Shower Shower, BoardItem Item, Playing Playing)> trails = [];

    public BoardSparks(Level level, BoardView board, Stage stage, BurstLibrary bursts)
    {
        this.level = level;
        this.board = board;
        this.stage = stage;
        this.bursts = bursts;
        // Sparks have their own dice, so that a change to an explosion never changes which sweets fall.
        particles = Add(new Particles(stage.Gallery, new Dice(1))
        {
            Clock = level.Clock,
            Scale = board.Plan.Square / UsualSquare,
            Expected = [.. bursts.Names.Select(name => bursts[name])],
        });
        var maxParticles = Match3CandyPoolManager.InitilizePool(level, bursts);
        particles.Preallocate(maxParticles);
        level.Clock.Run(Glint(), Life);
        level.Events.ClipStarted += ScheduleCues;
        Life.AtEnd(() => level.Events.ClipStarted -= ScheduleCues);
    }

    /// <summary>Whether a clip's cue makes the board jump or starts a burst. Some bursts exist once for each colour.</summary>
    public static bool Knows(string cue, BurstLibrary bursts) =>
        Kicks.ContainsKey(cue) || bursts.Has(cue) || bursts.Has($"{cue}.{DropItemType.RedColor}");

    protected override void Paint(Painter painter)
    {
        for (var i = trails.Count - 1; i >= 0; i--)
        {
            var (shower, item, playing) = trails[i];
            // The trail of an effect lasts until the effect has gone, even if its clip ends earlier.
            var isOver = !playing.IsRunning && item is not Effect;
            if (!isOver && PlaceOf(item) is { } place)
            {
                shower.Place = place;
                continue;
            }
            shower.Stop();
            trails.RemoveAt(i);
        }
    }

    /// <summary>Lets a single sweet glint now and then.</summary>
    private IEnumerable<Wait> Glint()
    {
        var dice = new Dice(2);
        while (true)
        {
            yield return Wait.Seconds(1 + 2 * dice.Next());
            var pos = new MyBoardItemSquarePosition(dice.Next(level.Board.Width), dice.Next(level.Board.Height));
            var hasFreeSweet = level.Board.ValidatePosition(pos) && level.Board[pos] is { Drop: not null, HasObstacleItem: false };
            if (!level.IsAtRest || !hasFreeSweet) continue;

            // The light falls on the upper left of the sweet. Rows are counted from the bottom.
            var place = board.Plan.PointOf(pos.SquareCol - 0.2, pos.SquareRow + 0.2) / particles.Scale;
            particles.Play(bursts["Glint"], place.X, place.Y);
        }
    }

    private void ScheduleCues(BoardItem item, Playing playing)
    {
        foreach (var cue in playing.Clip.Cues)
        {
            level.Clock.At(playing.StartedAt + cue.Time, () =>
            {
                if (item.Playing == playing) Trigger(cue, item, playing);
            }, Life);
        }
    }

    private void Trigger(Cue cue, BoardItem item, Playing playing)
    {
        if (cue.Kind == CueKind.Sound)
        {
            var isSideways = item is Effect { Look: DropItemType.RocketHorizontal };
            stage.Sound(isSideways && cue.SidewaysName is { } sideways ? sideways : cue.Name);
            return;
        }
        if (Kicks.TryGetValue(cue.Name, out var kick))
        {
            ShakeCamera(kick.CameraShakeStrength, kick.CameraShakeDuration);
            return;
        }
        if (PlaceOf(item) is not { } place) return;
        var burst = bursts[NameFor(cue.Name, item)];
        var isTrail = burst.Count == 0;
        if (isTrail) trails.Add((particles.Start(burst, place.X, place.Y), item, playing));
        else particles.Play(burst, place.X, place.Y, item is Effect effect ? (float)effect.Direction : 0);
    }

    private void ShakeCamera(float squares, double seconds) => board.Begin().Shake(squares * board.Plan.Square, seconds);

    /// <summary>Returns the name of the cue's burst in the colour of the sweet, or the cue itself if there is no such burst.</summary>
    private string NameFor(string cue, BoardItem item)
    {
        var kind = item switch
        {
            DropCandyItemModel drop => drop.Kind,
            Effect effect when effect.Look != DropItemType.None => DropKinds.Get(effect.Look),
            _ => null,
        };
        if (kind is not { Colour: > 0 }) return cue;
        var coloured = $"{cue}.{(DropItemType)kind.Colour}";
        return bursts.Has(coloured) ? coloured : cue;
    }

    /// <summary>Returns the place in the units of the particles, or null for an item that isn't on the board any more.</summary>
    private Vector2? PlaceOf(BoardItem item) =>
        SquareOf(item) is { } square ? board.Plan.PointOf(square.X, square.Y) / particles.Scale : null;

    private (double X, double Y)? SquareOf(BoardItem item)
    {
        switch (item)
        {
            case GoalFlight:
                // It flies above the board, with a tail of its own.
                return null;
            case Effect effect:
                return level.Effects.Contains(effect) ? effect.Motion?.At(level.Clock.Now) ?? effect.Place : null;
            case SquareGroupBlockModel block:
                return block.Middle;
        }
        foreach (var leaving in level.Leaving)
            if (leaving.Item == item) return leaving.Pos.ToVector2();
        foreach (var square in level.Board.GetAllSquares)
        {
            if (square.BackCarpet == item) return square.Pos.ToVector2();
            if (square.Container is { } container
                && (container == item || container.DropItemModel == item || container.ObstaclesItemModel.Contains(item)))
                return container.Motion?.At(level.Clock.Now) ?? container.Home.ToVector2();
        }
        return null;
    }
}
