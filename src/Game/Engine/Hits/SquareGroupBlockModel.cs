using System.Globalization;
using Dornapel.Game.Board;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>
/// A block over several squares that takes hits as one. Its row in <see cref="SquareGroupBlockKinds"/> says most of what there is
/// to say; a kind with a mind of its own derives from it and overrides the steps that differ.
/// </summary>
public class SquareGroupBlockModel(Level level, SquareGroupBlockType type, IReadOnlyList<MyBoardItemSquarePosition> squares)
    : BoardItem(level.GetNewId())
{
    public SquareGroupBlockKind Kind { get; } = SquareGroupBlockKinds.Get(type);

    public SquareGroupBlockType Type => Kind.Type;

    public override string Name => Kind.Name;

    /// <summary>The squares that it covers, the main one first and the one furthest from it last.</summary>
    public IReadOnlyList<MyBoardItemSquarePosition> TemplatePositions { get; protected set; } = squares;

    public MyBoardItemSquarePosition MainPosition { get; } = squares[0];

    /// <summary>Its middle, in squares.</summary>
    public (double X, double Y) Middle =>
        ((TemplatePositions[0].SquareCol + TemplatePositions[^1].SquareCol) / 2.0,
            (TemplatePositions[0].SquareRow + TemplatePositions[^1].SquareRow) / 2.0);

    /// <summary>Hits that it still takes; the last one destroys it.</summary>
    public int Durability
    {
        get;
        set
        {
            field = value;
            PartsAtStart = Math.Max(PartsAtStart, value);
        }
    }

    public double LastHitTime { get; set; } = double.NegativeInfinity;

    /// <summary>What is left once everything that flies here has hit.</summary>
    public int GetCommitedDurability => Durability - commits.Count;

    /// <summary>The goals that a hit serves now.</summary>
    public virtual IEnumerable<Match3TargetItemEnum> Goals => [Kind.Goal];

    /// <summary>How many things it held at first: bottles, flowers, chocolates.</summary>
    public virtual int PartsAtStart { get; private set; }

    /// <summary>What a hit has taken is still to be seen until it flies.</summary>
    public virtual int PartsLeft => Durability + loosened;

    /// <summary>How many things it gives for its goal, all in all.</summary>
    public virtual int Supply => Kind.GivesEachHit ? PartsAtStart : 1;

    /// <summary>Which of its pictures shows: the hits left, or a state by name.</summary>
    public virtual string Look => Math.Min(Durability, Kind.MostLooks).ToString(CultureInfo.InvariantCulture);

    /// <summary>What the one who hit it is told.</summary>
    public virtual TriggeredCandyResultEnum AnswerToHit => TriggeredCandyResultEnum.Hit;

    protected Level Level { get; } = level;

    private readonly Holds commits = new(level.Clock);
    private readonly HashSet<int> triggerIds = [];
    private int loosened;

    /// <summary>Something is on its way here: others may look for another target.</summary>
    public Hold CommitDecrease(string owner) => commits.Take(owner);

    /// <summary>Whether a hit counts. It is asked once for each.</summary>
    public virtual bool CheckTriggerSource(Hit hit) => hit.IsFrom(Kind.Accepts) && !(Kind.CountsEffectsOnce && IsSameEffectAgain(hit));

    /// <summary>Whether the mallet would do anything here at this moment.</summary>
    public virtual bool IsReady(MyBoardItemSquarePosition pos) => Level.Clock.Now - LastHitTime >= Kind.TriggerDelay;

    /// <summary>Lost one hit, and stays.</summary>
    public virtual void AnimateDecrease(Hit hit)
    {
        var playing = Level.Play(this, State.Break);
        if (Kind.GivesEachHit) Loosen(playing, hit);
    }

    /// <summary>Lost the last hit. The block is no longer on the board.</summary>
    /// <param name="startFall">To be called once, when its squares may be filled.</param>
    public virtual void AnimateDestroy(Hit hit, Action startFall)
    {
        Loosen(Level.Play(this, State.Destroy), hit).At(Mark.StartFall, startFall);
        Level.Leave(this, MainPosition);
    }

    /// <summary>Lets out what a hit has set free.</summary>
    protected virtual void Release(Hit hit) => Level.Goals.CreateTweenFrom(this, Kind.Goal);

    private Playing Loosen(Playing playing, Hit hit)
    {
        if (Kind.GivesEachHit) loosened++;
        return playing.At(Mark.Release, () =>
        {
            if (Kind.GivesEachHit) loosened--;
            Release(hit);
        });
    }

    private bool IsSameEffectAgain(Hit hit) => hit.Source == TriggeredSourceType.PowerBoost && !triggerIds.Add(hit.SourceId);
}
