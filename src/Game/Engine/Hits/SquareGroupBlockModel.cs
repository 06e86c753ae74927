using System.Globalization;
using Dornapel.Game.Board;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Engine;

/// <summary>
/// A block that covers several squares and takes hits as one. Its row in <see cref="SquareGroupBlockKinds"/> describes most of its
/// behaviour. A kind that needs more derives from this class and overrides the steps that differ.
/// </summary>
public class SquareGroupBlockModel(Level level, SquareGroupBlockType type, IReadOnlyList<MyBoardItemSquarePosition> squares)
    : BoardItem(level.GetNewId())
{
    public SquareGroupBlockKind Kind { get; } = SquareGroupBlockKinds.Get(type);

    public SquareGroupBlockType Type => Kind.Type;

    public override string Name => Kind.Name;

    /// <summary>The covered squares: the main one first, and the one furthest from it last.</summary>
    public IReadOnlyList<MyBoardItemSquarePosition> TemplatePositions { get; protected set; } = squares;

    public MyBoardItemSquarePosition MainPosition { get; } = squares[0];

    /// <summary>The middle of the block, in squares.</summary>
    public (double X, double Y) Middle =>
        ((TemplatePositions[0].SquareCol + TemplatePositions[^1].SquareCol) / 2.0,
            (TemplatePositions[0].SquareRow + TemplatePositions[^1].SquareRow) / 2.0);

    /// <summary>The number of hits that are left. The last one destroys the block.</summary>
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

    /// <summary>The durability that will be left once everything that flies here has hit.</summary>
    public int GetCommitedDurability => Durability - commits.Count;

    /// <summary>The goals that a hit would serve now.</summary>
    public virtual IEnumerable<Match3TargetItemEnum> Goals => [Kind.Goal];

    /// <summary>The number of things in the block at the start: bottles, flowers, chocolates.</summary>
    public virtual int PartsAtStart { get; private set; }

    /// <summary>The number of things that are visible. A thing that a hit has freed can be seen until it flies.</summary>
    public virtual int PartsLeft => Durability + partsToRelease;

    /// <summary>The total number of things that the block gives for its goal.</summary>
    public virtual int Supply => Kind.GivesEachHit ? PartsAtStart : 1;

    /// <summary>The name of the block's current picture: the number of hits left, or a state.</summary>
    public virtual string Look => Math.Min(Durability, Kind.MaxLooks).ToString(CultureInfo.InvariantCulture);

    /// <summary>The result that a hit returns.</summary>
    public virtual TriggeredCandyResultEnum AnswerToHit => TriggeredCandyResultEnum.Hit;

    protected Level Level { get; } = level;

    private readonly Holds commits = new(level.Clock);
    private readonly HashSet<int> triggerIds = [];

    /// <summary>The number of things that hits have freed, but whose flight hasn't started yet.</summary>
    private int partsToRelease;

    /// <summary>Registers a flyer on its way to this block, so that later flyers can choose another target.</summary>
    public Hold CommitDecrease(string owner) => commits.Take(owner);

    /// <summary>Whether a hit counts. Call this only once for each hit, because it remembers the effects that have hit.</summary>
    public virtual bool CheckTriggerSource(Hit hit)
    {
        if (!hit.IsFrom(Kind.Accepts)) return false;
        // Only special sweets hit several squares with one effect.
        if (!Kind.CountsEffectsOnce || hit.Source != TriggeredSourceType.PowerBoost) return true;
        var isNewEffect = triggerIds.Add(hit.SourceId);
        return isNewEffect;
    }

    /// <summary>Whether a mallet would have any effect here now.</summary>
    public virtual bool IsReady(MyBoardItemSquarePosition pos) => Level.Clock.Now - LastHitTime >= Kind.TriggerDelay;

    /// <summary>Shows a hit that leaves the block standing.</summary>
    public virtual void AnimateDecrease(Hit hit)
    {
        var playing = Level.Play(this, State.Break);
        if (Kind.GivesEachHit) ReleaseDuring(playing, hit);
    }

    /// <summary>Shows the last hit. The block is already off the board.</summary>
    /// <param name="startFall">Must be called once, when the squares may be filled.</param>
    public virtual void AnimateDestroy(Hit hit, Action startFall)
    {
        var playing = Level.Play(this, State.Destroy);
        ReleaseDuring(playing, hit).At(Mark.StartFall, startFall);
        Level.KeepShowing(this, MainPosition);
    }

    /// <summary>Releases the things that a hit has freed.</summary>
    protected virtual void Release(Hit hit) => Level.Goals.CreateTweenFrom(this, Kind.Goal);

    /// <summary>When the clip reaches its release mark, releases the things that the hit has freed.</summary>
    private Playing ReleaseDuring(Playing playing, Hit hit)
    {
        if (Kind.GivesEachHit) partsToRelease++;
        return playing.At(Mark.Release, () =>
        {
            if (Kind.GivesEachHit) partsToRelease--;
            Release(hit);
        });
    }
}
