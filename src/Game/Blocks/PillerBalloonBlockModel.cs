using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Blocks;

/// <summary>
/// A pillar of balloons. Each of them wears down when it is hit, but only the top one bursts: once another one is worn out, its hits go to
/// the top one.
/// </summary>
public sealed class PillerBalloonBlockModel : SquareGroupBlockModel
{
    private const int SquareDurability = 3;
    private const double TimeGap = 0.5;
    private const string LastBurst = "DestroyLast";

    public BlockDirection Direction { get; }

    /// <summary>The number of hits that each balloon has left, from the bottom to the top.</summary>
    public IReadOnlyList<int> Balloons => balloons;

    /// <summary>Hits count for single balloons, so the pillar as a whole reports them as refused.</summary>
    public override TriggeredCandyResultEnum AnswerToHit => TriggeredCandyResultEnum.Deny;

    private readonly List<int> balloons;
    private readonly double[] decreasedLastTime;

    public PillerBalloonBlockModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares, BlockDirection direction)
        : base(level, SquareGroupBlockType.PillerBalloon, squares)
    {
        Direction = direction;
        balloons = [.. squares.Select(_ => SquareDurability)];
        decreasedLastTime = [.. squares.Select(_ => double.NegativeInfinity)];
        Durability = ObstacleKind.Endless;
    }

    public override bool IsReady(MyBoardItemSquarePosition pos)
    {
        var index = IndexOf(pos);
        return IsReady(index) && (balloons[index] > 1 || IsReady(balloons.Count - 1));
    }

    public override void AnimateDecrease(Hit hit)
    {
        // The hit has lowered the durability, but only the balloons decide when the pillar goes.
        Durability = ObstacleKind.Endless;
        DecreaseDurability(IndexOf(hit.Pos));
    }

    private int IndexOf(MyBoardItemSquarePosition pos) => TemplatePositions.TakeWhile(other => other != pos).Count();

    private bool IsReady(int index) => Level.Clock.Now - decreasedLastTime[index] >= TimeGap;

    private void DecreaseDurability(int index)
    {
        if (!IsReady(index))
        {
            Level.Add(EffectAt(index), State.Click);
            return;
        }
        decreasedLastTime[index] = Level.Clock.Now;
        var top = balloons.Count - 1;
        if (balloons[index] > 1)
        {
            balloons[index]--;
            Level.Perform(EffectAt(index), State.Break);
        }
        else if (index < top) DecreaseDurability(top);
        else Burst(top);
    }

    private void Burst(int top)
    {
        Level.Perform(EffectAt(top), top > 0 ? State.Destroy : LastBurst);
        var pos = TemplatePositions[top];
        balloons.RemoveAt(top);
        // An empty pillar keeps one position, because the middle of the block is computed from it.
        if (top > 0) TemplatePositions = [.. TemplatePositions.SkipLast(1)];
        Level.Blocks.RemoveSquareGroupBlockModelFromMainBlock(pos);
    }

    // All effects use the picture of the top balloon, but only the clips of a burst show it.
    private Effect EffectAt(int index) =>
        new(Level.GetNewId(), $"{Name}.Top1", TemplatePositions[index].ToVector2());
}
