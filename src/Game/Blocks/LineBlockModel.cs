using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Time;
using Motion = Dornapel.Game.Board.Motion;

namespace Dornapel.Game.Blocks;

/// <summary>
/// A line of squares, such as a log in a saw or a creature with a long tail. Every hit pulls it in by one square. Once only the head is
/// left, it goes too.
/// </summary>
public sealed class LineBlockModel : SquareGroupBlockModel
{
    private const double BlockRemoveTime = 0.9;
    private const double MaxRemoveTime = 1.5;

    /// <summary>The end of the line becomes free this many seconds before the slide is over.</summary>
    private const double FreeBeforeEnd = 0.6;

    /// <summary>The last hit frees the end of the line after this many seconds.</summary>
    private const double FreeAfterLastHit = 0.5;

    /// <summary>The head leaves this many seconds after the square behind it has become free.</summary>
    private const double HeadDelay = 0.3;

    /// <summary>The direction in which the line leads away from its head.</summary>
    public BlockDirection Direction { get; }

    /// <summary>The number of squares that are visible at this moment, including the head.</summary>
    public double Length => slide?.At(Level.Clock.Now).X ?? TemplatePositions.Count;

    private int hitsLeft;

    /// <summary>The time at which the latest hit frees a square.</summary>
    private double latestHitFreesAt;

    /// <summary>The change of <see cref="Length"/>, which is the X of this motion.</summary>
    private Motion? slide;

    public LineBlockModel(
        Level level, SquareGroupBlockType type, IReadOnlyList<MyBoardItemSquarePosition> squares, BlockDirection direction)
        : base(level, type, squares)
    {
        Direction = direction;
        hitsLeft = squares.Count - 1;
        Durability = ObstacleKind.Endless;
    }

    public override bool CheckTriggerSource(Hit hit) => hitsLeft > 0 && base.CheckTriggerSource(hit);

    public override bool IsReady(MyBoardItemSquarePosition pos) => hitsLeft > 0 && base.IsReady(pos);

    public override void AnimateDecrease(Hit hit)
    {
        var now = Level.Clock.Now;
        // A slide takes longer if it starts while the line is still moving from the previous hit.
        var slideTime = slide is { } previous && previous.EndsAt > now ? Math.Min(2 * previous.Duration, MaxRemoveTime) : BlockRemoveTime;
        var newLength = hitsLeft; // the squares that remain, including the head
        slide = new EasedMotion(now, slideTime, (Length, 0), (newLength, 0), AutoEase.CubeOut);
        hitsLeft--;
        // The hit has lowered the durability, but only hitsLeft decides when the line goes.
        Durability = ObstacleKind.Endless;

        // Squares become free in order, however quickly the hits follow each other.
        var isLastHit = hitsLeft == 0;
        var freeAfter = isLastHit ? FreeAfterLastHit : slideTime - FreeBeforeEnd;
        latestHitFreesAt = Math.Max(latestHitFreesAt, now + freeAfter);

        var running = Level.Running.AsignAnimation($"{Name} shrinks");
        Level.Show(this, State.Break);
        Level.Clock.At(latestHitFreesAt, () =>
        {
            var end = TemplatePositions[^1];
            Level.Add(new Effect(Level.GetNewId(), $"{Name}.Cut", end.ToVector2()), State.Break);
            FreeLastSquare();
            if (isLastHit) Level.Clock.After(HeadDelay, Leave, Level.Life);
            else running.Release();
        }, Level.Life);

        void Leave()
        {
            Level.Show(this, State.Leave);
            Level.KeepShowing(this, MainPosition);
            FreeLastSquare();
            Release(hit);
            running.Release();
        }
    }

    private void FreeLastSquare()
    {
        var last = TemplatePositions[^1];
        // The head's position stays, because the block's middle is computed from it.
        if (TemplatePositions.Count > 1) TemplatePositions = [.. TemplatePositions.SkipLast(1)];
        Level.Blocks.RemoveSquareGroupBlockModelFromMainBlock(last);
    }
}
