/*
 * Builds one row for each kind of drop, once, and answers lookups by type from that dictionary.
 * The rows come from All, which takes shared values from Coloured, Special or Exiting where they
 * fit and overrides single ones using "with". A property that no step sets keeps its default,
 * false or 0.
 */
namespace Dornapel.Game.Board;

/// <summary>The table of drops, with a row for each kind.</summary>
public static class DropKinds
{
    /// <summary>
    /// ToDictionary throws on a repeated type, so a second row for the same kind would make the
    /// whole class unusable.
    /// </summary>
    private static readonly Dictionary<DropItemType, DropKind> Rows = All().ToDictionary(kind => kind.Type);

    public static IEnumerable<DropKind> Everything => Rows.Values;

    /// <summary>The row of a kind. <see cref="DropItemType.RandomDropColor"/> is a request, not a kind, and has none.</summary>
    public static DropKind Get(DropItemType type) =>
        Rows.TryGetValue(type, out var kind) ? kind : throw new ArgumentException($"{type} ({(int)type}) is no kind of drop.");

    public static bool Exists(DropItemType type) => Rows.ContainsKey(type);

    private static IEnumerable<DropKind> All()
    {
        // The loop number is cast to both enums, so the plain colours must be numbered 1 to 6 in
        // each, and boomerangs and balloons must follow the same order. Colour 3 gives type 3,
        // Boomerang1 + 2 and FlyBalloon1 + 2, which share Colour 3 but count for different goals.
        for (var colour = 1; colour <= 6; colour++)
        {
            yield return Coloured((DropItemType)colour, colour, (Match3TargetItemEnum)colour) with { PropellerScore = 11 };
            yield return Coloured(DropItemType.Boomerang1 + colour - 1, colour, Match3TargetItemEnum.Boomerang) with
            { IsGeneratorType = true, FliesOff = true, KeepsArea = true, PropellerScore = 20 };
            yield return Coloured(DropItemType.FlyBalloon1 + colour - 1, colour, Match3TargetItemEnum.Balloon) with
            { Floats = true, KeepsArea = true, FliesOff = true, PropellerScore = 20 };
        }
        yield return Special(DropItemType.Propeller, Match3TargetItemEnum.Propeller, priority: 10);
        yield return Special(DropItemType.Bomb, Match3TargetItemEnum.Bomb, priority: 20);
        yield return Special(DropItemType.RocketHorizontal, Match3TargetItemEnum.Rocket, priority: 30);
        yield return Special(DropItemType.RocketVertical, Match3TargetItemEnum.Rocket, priority: 30);
        // Replaces the score of 18 and the generator flag that Special has set.
        yield return Special(DropItemType.FourSideRocket, Match3TargetItemEnum.Rocket, priority: 0) with
        { PropellerScore = 0, IsGeneratorType = false };
        yield return Special(DropItemType.MultiColorBooster, Match3TargetItemEnum.MultiColorBooster, priority: 40);
        yield return Exiting(DropItemType.BlueCup, Match3TargetItemEnum.BlueCup);
        yield return Exiting(DropItemType.Penguin, Match3TargetItemEnum.Penguin);
        yield return Exiting(DropItemType.LeafAndTeddy, Match3TargetItemEnum.LeafAndTeddy);
        // Unlike the Exiting rows, this one has no LeavesAtExit.
        yield return new(DropItemType.PinkFruit) { Goal = Match3TargetItemEnum.PinkFruit, KeepsArea = true, PropellerScore = 500 };
    }

    private static DropKind Coloured(DropItemType type, int colour, Match3TargetItemEnum goal) => new(type)
    {
        Colour = colour,
        CandyAffectedByPowerUp = true,
        AllowShuffle = true,
        AllowMultiColorBoosterSelection = true,
        Goal = goal,
    };

    private static DropKind Exiting(DropItemType type, Match3TargetItemEnum goal) =>
        new(type) { Goal = goal, IsGeneratorType = true, LeavesAtExit = true, KeepsArea = true, PropellerScore = 700 };

    /// <summary>
    /// Colour stays 0 and AllowShuffle false, so special sweets match nothing.
    /// </summary>
    private static DropKind Special(DropItemType type, Match3TargetItemEnum goal, int priority) => new(type)
    {
        CandyAffectedByPowerUp = true,
        AllowMultiColorBoosterSelection = true,
        IsPowerBoost = true,
        IsGeneratorType = true,
        Goal = goal,
        Priority = priority,
        PropellerScore = 18,
    };
}
