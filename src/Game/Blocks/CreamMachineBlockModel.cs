using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Blocks;

/// <summary>A machine that throws a dab of cream onto the board for every hit, until it is empty.</summary>
public sealed class CreamMachineBlockModel : SquareGroupBlockModel
{
    private const double ThrowAcceleration = 3;
    private const double SettleTime = 0.1;

    private const ObstacleItemType White = ObstacleItemType.WhiteCream1;
    private const ObstacleItemType Yellow = ObstacleItemType.YellowCream1;

    public int WhiteLeft { get; private set; }

    public int YellowLeft { get; private set; }

    /// <summary>The cream that it throws next.</summary>
    public ObstacleItemType CurrentObstacleType { get; private set; }

    public override string Look => CurrentObstacleType == White ? "white" : "yellow";

    public override IEnumerable<Goal> Goals
    {
        get
        {
            if (WhiteLeft > 0) yield return Goal.WhiteCream;
            if (YellowLeft > 0) yield return Goal.YellowCream;
        }
    }

    public override int Supply => PartsAtStart;

    private readonly CandySpawnPatternModel spawnPatternModel;

    public CreamMachineBlockModel(
        Level level, IReadOnlyList<MyBoardItemSquarePosition> squares, int white, int yellow, CandySpawnPatternModel spawnPatternModel)
        : base(level, SquareGroupBlockType.WhiteYellowCreamMachine, squares)
    {
        WhiteLeft = white;
        YellowLeft = yellow;
        this.spawnPatternModel = spawnPatternModel;
        Durability = white + yellow;
        CurrentObstacleType = PatternPopItem();
    }

    public override void AnimateDecrease(Hit hit)
    {
        // A hit doesn't count if there is no room for its cream.
        if (Level.FindLandingSquare() is not { } target)
        {
            Durability++;
            return;
        }
        Level.Play(this, State.Break);
        CreateCream(target);
    }

    public override void AnimateDestroy(Hit hit, Action startFall)
    {
        if (Level.FindLandingSquare() is { } target)
        {
            CreateCream(target);
        }
        else
        {
            // Without room on the board, the cream flies straight to its goal.
            var cream = TakeNextCream();
            Level.Goals.CreateTweenFrom(this, ObstacleKinds.Get(cream).FamilyGoal);
        }
        base.AnimateDestroy(hit, startFall);
    }

    private void CreateCream(MyBoardItemSquareModel target)
    {
        var cream = TakeNextCream();
        Level.Throw(
            this, target, cream.ToString(), ThrowAcceleration, SettleTime, () => Level.Obstacles.CreateObstacleItemModel(target, cream));
    }

    /// <summary>Uses up the next cream, and chooses the one after it.</summary>
    private ObstacleItemType TakeNextCream()
    {
        var cream = CurrentObstacleType;
        if (cream == White) WhiteLeft--;
        else YellowLeft--;
        CurrentObstacleType = PatternPopItem();
        return cream;
    }

    /// <summary>Returns the pattern's next cream, or the other colour if none of it is left.</summary>
    private ObstacleItemType PatternPopItem()
    {
        var next = spawnPatternModel.PopItem().ObstacleItemType;
        if (next == White) return WhiteLeft > 0 ? White : Yellow;
        return YellowLeft > 0 ? Yellow : White;
    }
}
