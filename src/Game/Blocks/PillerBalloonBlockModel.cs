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

    /// <summary>The balloons take the hits, never the pillar as a whole.</summary>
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
        var place = PlaceOf(pos);
        return IsReady(place) && (balloons[place] > 1 || IsReady(balloons.Count - 1));
    }

    public override void AnimateDecrease(Hit hit)
    {
        // The hit has lowered the durability, but only the balloons decide when the pillar goes.
        Durability = ObstacleKind.Endless;
        DecreaseDurability(PlaceOf(hit.Pos));
    }

    private int PlaceOf(MyBoardItemSquarePosition pos) => TemplatePositions.TakeWhile(other => other != pos).Count();

    private bool IsReady(int place) => Level.Clock.Now - decreasedLastTime[place] >= TimeGap;

    private void DecreaseDurability(int place)
    {
        if (!IsReady(place))
        {
            Level.Add(EffectAt(place), State.Click);
            return;
        }
        decreasedLastTime[place] = Level.Clock.Now;
        var top = balloons.Count - 1;
        if (balloons[place] > 1)
        {
            balloons[place]--;
            Level.Perform(EffectAt(place), State.Break);
        }
        else if (place < top) DecreaseDurability(top);
        else Burst(top);
    }

    private void Burst(int top)
    {
        Level.Perform(EffectAt(top), top > 0 ? State.Destroy : LastBurst);
        var pos = TemplatePositions[top];
        balloons.RemoveAt(top);
        if (top > 0) TemplatePositions = [.. TemplatePositions.SkipLast(1)];
        Level.Blocks.RemoveSquareGroupBlockModelFromMainBlock(pos);
    }

    private Effect EffectAt(int place) =>
        new(Level.GetNewId(), $"{Name}.Top1", TemplatePositions[place].ToVector2());
}
