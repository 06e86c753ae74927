/*
 * Holds the fixed rules for each kind of block: which hits it takes, which goal it serves and how
 * strongly it attracts propellers. The rows are built once, when the table is first used, and are
 * then looked up by type. A row names only what differs from the defaults of the kind record. The
 * scores are functions and not numbers, because they depend on the square, the hits left and the
 * weight of the goal at the moment of aiming. Several rows wrap their function so that only the
 * main square gets the bonus.
 */
using static Dornapel.Game.Board.HitSources;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;
using static Dornapel.Game.Board.SquareGroupBlockType;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Board;

/// <summary>The table of blocks, with a row for each kind.</summary>
public static class SquareGroupBlockKinds
{
    /// <summary>
    /// The type is the key, so two rows of the same type make ToDictionary throw, and the class
    /// then fails on its first use. The order of the rows has no effect.
    /// </summary>
    private static readonly Dictionary<SquareGroupBlockType, SquareGroupBlockKind> Rows = All().ToDictionary(kind => kind.Type);

    /// <summary>
    /// False for None, which has no row, and for numbers outside the enum. Ask this first where a
    /// type may be one of those, because Get throws for them.
    /// </summary>
    public static bool Exists(SquareGroupBlockType type) => Rows.ContainsKey(type);

    /// <summary>
    /// The message also gives the number, since that is what a level file stores.
    /// </summary>
    public static SquareGroupBlockKind Get(SquareGroupBlockType type) =>
        Rows.TryGetValue(type, out var kind) ? kind : throw new ArgumentException($"{type} ({(int)type}) is no kind of block.");

    /// <summary>
    /// A new block type needs a row here before Get accepts it. Where OnMain wraps a score, a block
    /// without hits left keeps OtherScore on all its squares; otherwise the main square adds the
    /// bonus and the others get 0. With 3 hits left and a weight of 1, the pie adds 656 - 3 = 653
    /// and gains as it wears down, while the flower seed adds 3 * 1 * 200 = 600 and loses. The
    /// cream machine raises the weight to at least 1, so it adds 305 even if nothing needs it.
    /// </summary>
    private static IEnumerable<SquareGroupBlockKind> All() =>
    [
        new(MilkBottlesBlock)
        {
            // The score doesn't look at the step, so the bonus is the same on every square of the
            // block. With an OtherScore of 50, a weight of 1 and 2 hits left, it is 650; once
            // flyers on their way cover the remaining hits, it falls back to 50.
            Accepts = PowerBoost | Neighbor | Mallet,
            Goal = Goal.MilkBottle,
            FeedsCollectors = true,
            GivesEachHit = true,
            CountsFlyers = true,
            PropellerScore = aim => aim.OtherScore + (aim.HitsLeft > 0 ? 600 * aim.Weight : 0),
        },
        new(HenBlock)
        {
            MaxLooks = 3,
            IgnoresPress = true,
            ShakesNearBlasts = false,
            Accepts = PowerBoost | Mallet,
            Goal = Goal.HenBlock,
            FeedsCollectors = true,
            CountsFlyers = true,
            PropellerScore = aim => aim switch
            {
                { HitsLeft: > 0 } => aim.OtherScore + 600 * aim.Weight,
                { IsMain: true } => 200,
                _ => 0,
            },
        },
        new(JamCupsBlock)
        {
            Shape = [Self, Right, Right * 2],
            Accepts = PowerBoost | Neighbor | Mallet,
            CountsEffectsOnce = true,
            Goal = Goal.JamCups,
            FeedsCollectors = true,
            GivesEachHit = true,
            GathersSweetsBeside = true,
            CountsFlyers = true,
            PropellerScore = ScoreOfJamCups,
        },
        new(StraberryPieBlock)
        {
            LandingHeight = 0.5,
            MaxLooks = 4,
            Accepts = PowerBoost | Mallet,
            CountsEffectsOnce = true,
            Goal = Goal.StraberryPie,
            CountsFlyers = true,
            ShakesNearBlasts = false,
            PropellerScore = OnMain(aim => aim.Weight * (656 - aim.HitsLeft)),
        },
        new(FlowerSeedBlock)
        {
            Accepts = PowerBoost | Mallet,
            CountsEffectsOnce = true,
            Goal = Goal.FlowerSeed,
            GivesEachHit = true,
            CountsFlyers = true,
            PropellerScore = OnMain(aim => aim.HitsLeft * aim.Weight * 200),
        },
        new(WhiteYellowCreamMachine)
        {
            Shape = [Self, Down],
            Accepts = PowerBoost | Neighbor | Mallet,
            TriggerDelay = 1.25,
            FeedsCollectors = true,
            RefusesMallet = true,
            PropellerScore = OnMain(aim => 305 * Math.Max(1, aim.Weight)),
        },
        new(ChocoKulfiBlock)
        {
            Accepts = PowerBoost | Neighbor | Match | Merge | Mallet,
            CountsEffectsOnce = true,
            Goal = Goal.ChocoKulfi,
            CountsFlyers = true,
            PropellerScore = OnMain(aim => aim.HitsLeft * aim.Weight * 200),
        },
        new(PurpleChocolateBlock)
        {
            Accepts = PowerBoost | Mallet,
            CountsEffectsOnce = true,
            Goal = Goal.PurpleChocolate,
            CountsFlyers = true,
            PropellerScore = OnMain(aim => aim.HitsLeft * aim.Weight * 200),
        },
        new(IceFreezerBlock)
        { Accepts = PowerBoost | Match | DropDestroy | Mallet, CountsFlyers = true, PropellerScore = aim => aim.IsMain ? 200 : 0 },
        new(CandyCollectorBlock) { Accepts = CandyCollectorTarget, RefusesMallet = true, PropellerScore = _ => 0 },
        new(WoodCutter) { Accepts = PowerBoost | Mallet, TriggerDelay = 0.1, PropellerScore = aim => aim.IsMain ? 200 : 100 },
        new(BlueCartoon)
        {
            Accepts = PowerBoost | Neighbor | Mallet | MultiColorBoosterImpect,
            TriggerDelay = 0.7,
            Goal = Goal.BlueCartoon,
            PropellerScore = aim => aim.IsMain ? 200 : 100,
        },
        new(PillerBalloon) { Accepts = PowerBoost | Neighbor | Mallet, PropellerScore = aim => aim.IsMain ? 200 : 100 },
        new(BigPenguin) { RefusesMallet = true, IgnoresPress = true, ShakesNearBlasts = false },
        new(PowerFullRocketBlock) { RefusesMallet = true },
    ];

    /// <summary>Makes propellers choose the middle cup. The fewer hits are left, the higher is its score.</summary>
    private static int ScoreOfJamCups(BlockAim aim)
    {
        // The main square is the left cup, so one step to the right is the middle of the three.
        var isTarget = aim.Step == Right && aim.HitsLeft > 0 && aim.Weight > 0;
        // With an OtherScore of 0 and a weight of 2, 3 hits left give 20 - 3 + 5 = 22, and 1 hit
        // left gives 24.
        return isTarget ? aim.OtherScore + 10 * aim.Weight - aim.HitsLeft + 5 : aim.OtherScore;
    }

    /// <summary>Makes flyers land only on the main square, as long as the block takes hits.</summary>
    private static Func<BlockAim, int> OnMain(Func<BlockAim, int> score) => aim => aim switch
    {
        { HitsLeft: < 1 } => aim.OtherScore,
        { IsMain: true } => aim.OtherScore + score(aim),
        _ => 0,
    };
}
