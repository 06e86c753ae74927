using Dornapel.Game.Board;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>A block over several squares that takes hits as one. Each kind is a class of its own.</summary>
public abstract class SquareGroupBlockModel(Level level, SquareGroupBlockType type, IReadOnlyList<MyBoardItemSquarePosition> squares)
    : BoardItem(level.GetNewId())
{
    public SquareGroupBlockType Type { get; } = type;

    public override string Name { get; } = type.ToString();

    /// <summary>The squares that it covers, the main one first.</summary>
    public IReadOnlyList<MyBoardItemSquarePosition> TemplatePositions { get; protected set; } = squares;

    public MyBoardItemSquarePosition MainPosition { get; } = squares[0];

    /// <summary>Hits that it still takes; the last one destroys it.</summary>
    public int Durability { get; set; }

    /// <summary>Seconds between two hits that count.</summary>
    public double TriggerDelay { get; protected init; }

    public double LastHitTime { get; set; } = double.NegativeInfinity;

    /// <summary>What is left once everything that flies here has hit.</summary>
    public int GetCommitedDurability => Durability - commits.Count;

    /// <summary>The goals that a hit serves now.</summary>
    public virtual IEnumerable<Match3TargetItemEnum> Goals => [SquareGroupBlockKinds.Get(Type).Goal];

    protected Level Level { get; } = level;

    private readonly Holds commits = new(level.Clock);

    /// <summary>Something is on its way here: others may look for another target.</summary>
    public Hold CommitDecrease(string owner) => commits.Take(owner);

    public abstract bool CheckTriggerSource(Hit hit);

    /// <summary>Lost one hit; it may have been the last.</summary>
    public virtual void AnimateDecrease(Hit hit) => Level.Play(this, State.Break);

    /// <summary>Destroyed. The block is no longer on the board.</summary>
    /// <param name="startFall">To be called once, when its squares may be filled.</param>
    public virtual void AnimateDestroy(Action startFall)
    {
        Level.Play(this, State.Destroy).At(Mark.StartFall, startFall);
        Level.Leave(this, MainPosition);
    }
}
