using Dornapel.Game.Board;
using Dornapel.Game.Engine;

namespace Dornapel.Game.Blocks;

/// <summary>A tray of cups. A match beside it takes a cup of the same colour. A special sweet or the mallet takes any cup.</summary>
public sealed class JamCupsBlockModel : SquareGroupBlockModel
{
    private const double MinSecondsBetweenPowerUps = 0.1;

    /// <summary>The colour of the cup in each place, or none if the place is empty.</summary>
    public IReadOnlyList<DropItemType> DropTypes => dropTypes;

    private readonly List<DropItemType> dropTypes;
    private double powerUpLastHitTime = double.NegativeInfinity;

    public JamCupsBlockModel(Level level, IReadOnlyList<MyBoardItemSquarePosition> squares, IEnumerable<DropItemType> dropTypes)
        : base(level, SquareGroupBlockType.JamCupsBlock, squares)
    {
        this.dropTypes = [.. dropTypes.Take(squares.Count)];
        Durability = Cups.Count();
    }

    public override bool CheckTriggerSource(Hit hit)
    {
        var now = Level.Clock.Now;
        if (hit.Source == TriggeredSourceType.Neighbor && !Cups.Contains(ColourOf(hit))) return false;
        if (hit.Source == TriggeredSourceType.PowerBoost && now <= powerUpLastHitTime + MinSecondsBetweenPowerUps) return false;
        if (!base.CheckTriggerSource(hit)) return false;
        if (hit.Source == TriggeredSourceType.PowerBoost) powerUpLastHitTime = now;
        return true;
    }

    public override void AnimateDecrease(Hit hit)
    {
        var cupHit = TakeCup(hit);
        base.AnimateDecrease(cupHit);
    }

    public override void AnimateDestroy(Hit hit, Action startFall)
    {
        var cupHit = TakeCup(hit);
        base.AnimateDestroy(cupHit, startFall);
    }

    protected override void Release(Hit hit) => Level.Goals.CreateTween(hit.Pos, Kind.Goal, look: hit.SourceDrop);

    private IEnumerable<DropItemType> Cups => dropTypes.Where(colour => colour != DropItemType.None);

    // Balloons and boomerangs count as their colour.
    private static DropItemType ColourOf(Hit hit) =>
        hit.SourceDrop == DropItemType.None ? DropItemType.None : (DropItemType)DropKinds.Get(hit.SourceDrop).Colour;

    /// <summary>Removes the cup that a hit takes, and returns the hit with the cup's place and colour.</summary>
    private Hit TakeCup(Hit hit)
    {
        var colour = hit.Source == TriggeredSourceType.Neighbor ? ColourOf(hit) : Level.Dice.Pick(Cups.ToList());
        var place = dropTypes.IndexOf(colour);
        dropTypes[place] = DropItemType.None;
        return hit with { Pos = TemplatePositions[place], SourceDrop = colour };
    }
}
