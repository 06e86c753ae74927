/*
 * Holds the rules that set one kind of block apart from another, as a table that is built once, on
 * first use, and then only read. Get looks a row up by its type, and callers take the goal, the
 * flags and the propeller's score from the record they receive. The score is a function, because
 * it depends on the square being aimed at. OnMain wraps such a function for blocks that draw
 * flyers to a single square.
 */
using static Dornapel.Game.Board.SquareGroupBlockType;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Board;

/// <summary>One row a kind of block.</summary>
public static class SquareGroupBlockKinds
{
    /// <summary>
    /// ToDictionary throws on a duplicate key, so a second row for the same type makes the first
    /// use of this class fail.
    /// </summary>
    private static readonly Dictionary<SquareGroupBlockType, SquareGroupBlockKind> Rows = All().ToDictionary(kind => kind.Type);

    /// <summary>
    /// A type without a row throws here, so a new type needs its row before anything asks for it.
    /// </summary>
    public static SquareGroupBlockKind Get(SquareGroupBlockType type) =>
        Rows.TryGetValue(type, out var kind) ? kind : throw new ArgumentException($"{type} ({(int)type}) is no kind of block.");

    /// <summary>
    /// A property left out keeps the record's default, such as a score of aim.Total. With Weight 2,
    /// HitsLeft 3 and Total 10, StraberryPieBlock scores 10 + 2 * (656 - 3) = 1316 on its main
    /// square and 0 on the others; once HitsLeft is 0, OnMain gives plain Total on them all.
    /// </summary>
    private static IEnumerable<SquareGroupBlockKind> All() =>
    [
        new(MilkBottlesBlock) { Goal = Goal.MilkBottle, CountsFlyers = true, PropellerScore = aim => aim.Total + (aim.HitsLeft > 0 ? 600 * aim.Weight : 0) },
        new(HenBlock) { Goal = Goal.HenBlock, CountsFlyers = true, PropellerScore = aim => aim.HitsLeft > 0 ? aim.Total + 600 * aim.Weight : aim.IsMain ? 200 : 0 },
        new(JamCupsBlock)
        {
            Goal = Goal.JamCups,
            GathersSweetsBeside = true,
            CountsFlyers = true,
            PropellerScore = aim => aim.Total
                + (aim is { HitsLeft: > 0, Weight: > 0 } && aim.Step == MyBoardItemSquarePosition.Right ? 10 * aim.Weight - aim.HitsLeft + 5 : 0),
        },
        new(CandyCollectorBlock) { RefusesMallet = true, PropellerScore = _ => 0 },
        new(StraberryPieBlock)
        { Goal = Goal.StraberryPie, CountsFlyers = true, ShakesNearBlasts = false, PropellerScore = OnMain(aim => aim.Weight * (656 - aim.HitsLeft)) },
        new(WhiteYellowCreamMachine) { RefusesMallet = true, PropellerScore = OnMain(aim => 305 * Math.Max(1, aim.Weight)) },
        new(PowerFullRocketBlock) { RefusesMallet = true },
        new(IceFreezerBlock) { CountsFlyers = true, PropellerScore = aim => aim.IsMain ? 200 : 0 },
        new(ChocoKulfiBlock) { Goal = Goal.ChocoKulfi, CountsFlyers = true, PropellerScore = OnMain(aim => aim.HitsLeft * aim.Weight * 200) },
        new(PurpleChocolateBlock) { Goal = Goal.PurpleChocolate, CountsFlyers = true, PropellerScore = OnMain(aim => aim.HitsLeft * aim.Weight * 200) },
        new(FlowerSeedBlock) { Goal = Goal.FlowerSeed, CountsFlyers = true, PropellerScore = OnMain(aim => aim.HitsLeft * aim.Weight * 200) },
        new(WoodCutter) { PropellerScore = aim => aim.IsMain ? 200 : 100 },
        new(BlueCartoon) { Goal = Goal.BlueCartoon, PropellerScore = aim => aim.IsMain ? 200 : 100 },
        new(BigPenguin) { Goal = Goal.BigPenguin, RefusesMallet = true },
        new(PillerBalloon) { PropellerScore = aim => aim.IsMain ? 200 : 100 },
    ];

    /// <summary>Flyers come down on the main square only, while the block takes hits.</summary>
    private static Func<BlockAim, int> OnMain(Func<BlockAim, int> score) =>
        aim => aim.HitsLeft < 1 ? aim.Total : aim.IsMain ? aim.Total + score(aim) : 0;
}
