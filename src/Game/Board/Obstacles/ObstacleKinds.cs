/*
 * Builds, once, a read-only lookup from each obstacle layer to the record of its rules. Four group
 * methods start from shared templates, derive variants with `with`, and let Layers or Changing
 * fill in the values that depend on a layer's place in its family; exceptions are applied to
 * single rows afterwards. All joins the groups and Rows indexes them by Type. Queries then read
 * only Rows: Get throws for a type without a row, while Exists and FamilyOf accept any type. A
 * `with` copy keeps the Family already stored, so a row with a new Type stays in its template's
 * family unless Family is set too.
 */
using static Dornapel.Game.Board.HitSources;
using static Dornapel.Game.Board.ObstacleItemType;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Game.Board;

/// <summary>
/// The table of obstacles that stand on one square, with a row for each layer. docs/obstacles.md explains how to add one.
/// The number beside each layer is its <see cref="ObstacleKind.PropellerScore"/>.
/// </summary>
public static class ObstacleKinds
{
    /// <summary>
    /// Filled when the class is initialised. ToDictionary throws on a repeated key, so a Type that
    /// is listed twice makes the first use of this class fail, not just the lookup of that type. A
    /// variant made with `with` therefore needs a Type of its own.
    /// </summary>
    private static readonly Dictionary<ObstacleItemType, ObstacleKind> Rows = All().ToDictionary(kind => kind.Type);

    /// <summary>Every layer, in the order of the table below.</summary>
    public static IEnumerable<ObstacleKind> Everything => Rows.Values;

    /// <summary>The row of a layer. Obstacles on the edge of a square or under the sweets have none.</summary>
    public static ObstacleKind Get(ObstacleItemType type) =>
        Rows.TryGetValue(type, out var kind) ? kind : throw new ArgumentException($"{type} ({(int)type}) does not stand on a square.");

    /// <summary>
    /// Lets a caller with an arbitrary type avoid the exception from Get, as
    /// GetTargetTypeForObstacle does.
    /// </summary>
    public static bool Exists(ObstacleItemType type) => Rows.ContainsKey(type);

    /// <summary>The family of an obstacle. One without a row, such as a belt, is its own family.</summary>
    public static ObstacleItemType FamilyOf(ObstacleItemType type) => Rows.GetValueOrDefault(type)?.Family ?? type;

    /// <summary>
    /// The placeholder's priority of 999999 exceeds that of every other row, so it is on top of
    /// whatever shares its square. It sets no Accepts and refuses the mallet.
    /// </summary>
    private static IEnumerable<ObstacleKind> All() =>
    [
        new(ItemBlockPlaceholderEnum) { Durability = 999999, Priority = 999999, HideDrop = true, RefusesMallet = true },
        .. Covers(), .. Holders(), .. FallingThings(), .. ChangingThings(),
    ];

    /// <summary>Obstacles that stand still over their square and wear down.</summary>
    private static IEnumerable<ObstacleKind> Covers()
    {
        // 201 is the priority of the bottom layer. Layers adds the number of layers below, so
        // SimpleBox1 gets 201 and SimpleBox5 gets 205.
        var box = Solid with { Priority = 201, HideChocoKulfi = true };
        // Kept in a variable because variants are copied from it by index, which starts at 0:
        // simple[2] is SimpleBox3, with durability 3, priority 203 and SimpleBox2 as its next
        // layer. Inserting a layer would shift these indexes.
        var simple = Layers(box with { Accepts = PowerBoost | Neighbor, ShowsPowerUp = true, FamilyGoal = Goal.SimpleBox },
            (SimpleBox1, 74), (SimpleBox2, 73), (SimpleBox3, 72), (SimpleBox4, 71), (SimpleBox5, 70));
        var wooden = Layers(box with { Accepts = PowerBoost, FamilyGoal = Goal.WoodenBox },
            (WoodenBox1, 501), (WoodenBox2, 502), (WoodenBox3, 503), (WoodenBox4, 504));
        // The delay replaces the default of 0.5 seconds. After a hit at 10.0, IsReady turns true
        // at about 10.65, and a fresh layer also counts as just hit. Both layers get the same
        // Accepts here; HoneyBee1 gains Neighbor in the list below.
        var bees =
            Layers(Solid with { Accepts = PowerBoost, Priority = 51, TriggerDelay = 0.65, IgnoresPress = true, FamilyGoal = Goal.HoneyBee },
            (HoneyBee1, 181), (HoneyBee2, 180));
        // The copies differ in how they wear down: SimpleBox4B turns into the plain SimpleBox3,
        // but WoodenBox4B goes through WoodenBox3B and WoodenBox2B to WoodenBox1. Where a Select
        // follows Layers, it overrides values that Layers computes, so it can't move into the
        // template: both Akhrot layers get priority 0 instead of 0 and 1, and all jars get 31. A
        // jar's supply equals its durability, so JarRedBug4 supplies 4.
        return
        [
            .. simple,
            simple[2] with { Type = SimpleBox3B, PropellerScore = 0 },
            simple[3] with { Type = SimpleBox4B, PropellerScore = 0 },
            .. wooden,
            wooden[1] with { Type = WoodenBox2B },
            wooden[2] with { Type = WoodenBox3B, DecreasedType = WoodenBox2B },
            wooden[3] with { Type = WoodenBox4B, DecreasedType = WoodenBox3B },
            bees[0] with { Accepts = PowerBoost | Neighbor, ShakesNearBlasts = true, LeansAway = true },
            bees[1],
            .. Layers(box with { Accepts = PowerBoost | Neighbor, AreaGoal = Goal.LeafAndTeddy, LetsBoardRest = true },
                (LeafAndTeddy1, 500), (LeafAndTeddy2, 500), (LeafAndTeddy3, 500)),
            .. Layers(Solid with { Accepts = PowerBoost, TriggerDelay = 0, FamilyGoal = Goal.Akhrot }, (Akhrot1, 500), (Akhrot2, 500))
                .Select(walnut => walnut with { Priority = 0, HideDrop = false, OnlyShakesOnPress = true }),
            .. Layers(Solid with
            {
                Accepts = PowerBoost | Neighbor,
                Priority = 51,
                IsMovableOnTransporterObstacle = false,
                ShakesNearBlasts = true,
                IsRemovedWithArea = true,
                Link = "obstacles/RibbonLink",
            }, (Ribbon1, 223), (Ribbon2, 222), (Ribbon3, 221), (Ribbon4, 220)),
            // The goal counts the ladybugs, not the jar.
            .. Layers(Upright(Solid) with { Accepts = PowerBoost | Match | Merge | DropDestroy, FamilyGoal = Goal.JarRedBug },
                (JarRedBug1, 350), (JarRedBug2, 350), (JarRedBug3, 350), (JarRedBug4, 350))
                .Select(jar => jar with { Priority = 31, Goal = Goal.None, GoalSupply = jar.Durability, LetsBoardRest = true }),
        ];
    }

    /// <summary>Obstacles that hold the sweet below. Some of them let it match.</summary>
    private static IEnumerable<ObstacleKind> Holders()
    {
        // Starts from an empty record and not from Solid, so HideDrop stays false and the sweet
        // remains visible. The default type is only a placeholder, which Layers replaces along
        // with Family.
        var seeThrough = new ObstacleKind(default)
        {
            Accepts = PowerBoost | Merge,
            AllowSame = true,
            AllowMultiColorBoosterSelection = true,
        };
        var gripping = seeThrough with { HaltDropAnim = true, IsMovableOnTransporterObstacle = true };
        // At 300 and above, ropes lie over everything else in the table but the placeholder, so
        // they take the hits before a box (201 to 205) on the same square.
        var ropes = Layers(gripping with { Priority = 300, ShakesNearBlasts = true, FamilyGoal = Goal.CrossRope },
            (CrossRope1, 151), (CrossRope2, 150));
        // IsMovableObstacle and MovesDrop belong together here: the cube falls and takes its sweet
        // along. It isn't marked as swappable.
        var cubes = Layers(gripping with
        {
            Priority = 61,
            IsGeneratorType = true,
            IsMovableObstacle = true,
            MovesDrop = true,
            FamilyGoal = Goal.IceCubeLayer,
        }, (IceObstacleLayer1, 121), (IceObstacleLayer2, 120));
        // Built on seeThrough, not on gripping, so the sweet above isn't held still and belts
        // don't move the ice. With priorities from 11 to 13, nearly any other obstacle on the
        // square takes the hits first; only those with priority 0 lie below.
        var ice = Layers(
            seeThrough with { Accepts = PowerBoost | Match | Merge, Priority = 11, IsStaticObstacle = true, FamilyGoal = Goal.IceLayer },
            (IceLayer1, 31), (IceLayer2, 30), (IceLayer3, 29));
        // Based on Solid, so all six layers hide the sweet at first. The list below reverses this
        // for PinkJelly1 and PinkJelly2, which show it and hold it still.
        var jelly = Layers(Solid with
        {
            Accepts = PowerBoost | DropDestroy,
            IsSafeWhileLocked = true,
            Priority = 51,
            HideChocoKulfi = true,
            IsRemovedWithArea = true,
            Rim = "obstacles/PinkJellyRim",
            FamilyGoal = Goal.PinkJelly,
        },
            (PinkJelly1, 55), (PinkJelly2, 54), (PinkJelly3, 53), (PinkJelly4, 52), (PinkJelly5, 51), (PinkJelly6, 50));
        // IceLayer4 copies IceLayer2, so it has durability 2 and turns into IceLayer1. It is a
        // family of its own with the goal IceLayer2, but its AreaGoal is IceLayer, the goal that
        // the IceLayer1 left behind counts for. IceLayer1 counts at once, which has to be set here
        // because Layers makes each bottom layer fly.
        return
        [
            ropes[0] with { AllowBackCarpetSpread = true },
            ropes[1],
            ropes[0] with { Type = CrossRope1B, AllowBackCarpetSpread = true },
            ropes[1] with { Type = CrossRope2B, DecreasedType = CrossRope1B, Priority = 302 },
            cubes[0] with { AllowBackCarpetSpread = true },
            cubes[1],
            ice[0] with { FliesToGoal = false },
            .. ice[1..],
            ice[1] with { Type = IceLayer4, Family = IceLayer4, FamilyGoal = Goal.IceLayer2, AreaGoal = Goal.IceLayer, PropellerScore = 0 },
            .. jelly[..2].Select(layer => layer with { HideDrop = false, HaltDropAnim = true, MovesDrop = true }),
            .. jelly[2..],
            .. Layers(Solid with
            {
                Accepts = PowerBoost | DropDestroy,
                IsSafeWhileLocked = true,
                Priority = 50,
                HideChocoKulfi = true,
                IsMovableOnTransporterObstacle = false,
                IsRemovedWithArea = true,
                Rim = "obstacles/YellowJellyRim",
                FamilyGoal = Goal.YellowJelly,
            }, (YellowJelly1, 250)),
        ];
    }

    /// <summary>Obstacles that fall and are swapped like sweets.</summary>
    private static IEnumerable<ObstacleKind> FallingThings()
    {
        var falling = Solid with { Accepts = PowerBoost | Neighbor, Priority = 31, IsMovableObstacle = true, IsSwapableObstacle = true };
        // Separate from falling so that PurpleChocolate1, which uses falling directly, can't come
        // from a spawner.
        var spawnable = falling with { IsGeneratorType = true };
        var melons = Layers(spawnable with { TriggerDelay = 0.75, BlockRocket = true, FamilyGoal = Goal.WaterMelon },
            (WaterMelon1, 92), (WaterMelon2, 91), (WaterMelon3, 90));
        // MoneyBankObstacle doesn't pass through Layers, so it must set Family itself; otherwise
        // it would keep the default type from Solid. The changes to CoinObstacle come after
        // Layers, which would set FliesToGoal back to true.
        return
        [
            .. melons[..2],
            melons[2] with { Durability = 2 },
            .. Layers(spawnable with { FamilyGoal = Goal.WhiteCream }, (WhiteCream1, 301), (WhiteCream2, 300)),
            .. Layers(spawnable with { FamilyGoal = Goal.YellowCream }, (YellowCream1, 302), (YellowCream2, 300)),
            .. Layers(Upright(spawnable) with { Accepts = PowerBoost, FamilyGoal = Goal.Tshirt }, (Tshirt1, 231), (Tshirt2, 230)),
            spawnable with
            {
                Type = MoneyBankObstacle,
                Family = MoneyBankObstacle,
                Accepts = PowerBoost,
                IsSwapableObstacle = false,
                PropellerScore = 1000,
                IsPrize = true,
                CoinSource = CoinGiverTypeEnum.MoneyBank,
            },
            .. Layers(spawnable with { CoinSource = CoinGiverTypeEnum.Chest, FamilyGoal = Goal.CoinObstacle }, (CoinObstacle, 301))
                .Select(coin => coin with { FliesToGoal = false, IgnoresPress = true, LetsBoardRest = true }),
            .. Layers(
                falling with { Accepts = Any, Priority = 0, HideDrop = false, IgnoresPress = true, FamilyGoal = Goal.PurpleChocolate },
                (PurpleChocolate1, 30)),
        ];
    }

    /// <summary>Obstacles that change with each hit, and some also with each move. Most are never removed.</summary>
    private static IEnumerable<ObstacleKind> ChangingThings()
    {
        // SunFlower1 and SunFlower2 turn into each other, and SunFlower3 into itself, so the chain
        // has no end. GoalSupply is the largest int: adding to it as an int would overflow.
        var flower = Upright(Changing(SunFlower1, Goal.SunFlower)) with
        {
            Accepts = PowerBoost | Neighbor,
            PropellerScore = 400,
            ScoresOnlyForGoal = true,
            IgnoresPress = true,
            GoalSupply = ObstacleKind.Endless,
            AreaGoal = Goal.SunFlower,
            StaysForGood = true,
        };
        // The two layers name each other as the next one, but StaysForGood isn't set, so
        // DiamondRing1 with its durability of 1 can be destroyed. Only that layer flies to the
        // goal.
        var ring = Changing(DiamondRing1, Goal.DiamondRing) with { Accepts = PowerBoost | Neighbor, AreaGoal = Goal.DiamondRing };
        // The layers form the cycle 1, 2, 3, 1. Only LetterBoxCandy1 accepts hits; the other two
        // set no Accepts and refuse the mallet, so hits don't move them on.
        var letterBox = Changing(LetterBoxCandy1, Goal.LetterBox) with
        {
            Durability = ObstacleKind.Endless,
            Priority = 32,
            AreaGoal = Goal.LetterBox,
            HideDrop = false,
            GoalSupply = ObstacleKind.Endless,
            StaysForGood = true,
        };
        // The cycle runs 1, 3, 2, 1. Only ChestObstacle1 accepts hits and has a CoinSource, so a
        // full round releases one coin.
        var chest = Upright(Changing(ChestObstacle1, Goal.None)) with { StaysForGood = true };
        // ChickenFlyBird2 inherits itself as the next layer and accepts no hits, so it is the
        // final state. The priority drops from 256, above the boxes, to 101, below them.
        var egg = Changing(ChickenFlyBird1, Goal.None) with { DecreasedType = ChickenFlyBird2, HideDrop = false };
        // Durability 1 replaces the 2 from Changing, and Clock1 sets it back to 2 because it turns
        // into Clock2. Clock2 and Clock3 have no next layer. No clock sets Accepts, and the mallet
        // isn't refused.
        var clock = Upright(Changing(Clock1, Goal.Clock)) with
        { Durability = 1, AreaGoal = Goal.Clock, PropellerScore = 121, Hands = "obstacles/ClockHands" };
        // The first row of each kind keeps the Type that Changing gave it. All others must name
        // theirs, and they stay in the family of the first.
        return
        [
            flower with { DecreasedType = SunFlower2 },
            flower with { Type = SunFlower2, DecreasedType = SunFlower1, Priority = 32 },
            flower with { Type = SunFlower3, DecreasedType = SunFlower3 },
            ring with { DecreasedType = DiamondRing2, Durability = 1, FliesToGoal = true, PropellerScore = 621 },
            ring with { Type = DiamondRing2, DecreasedType = DiamondRing1, Priority = 32, PropellerScore = 620 },
            letterBox with { DecreasedType = LetterBoxCandy2, Accepts = PowerBoost | Match | Merge | DropDestroy, PropellerScore = 250 },
            letterBox with { Type = LetterBoxCandy2, DecreasedType = LetterBoxCandy3, RefusesMallet = true },
            letterBox with { Type = LetterBoxCandy3, DecreasedType = LetterBoxCandy1, RefusesMallet = true },
            chest with
            {
                DecreasedType = ChestObstacle3,
                Accepts = PowerBoost | Neighbor,
                PropellerScore = 1000,
                IsPrize = true,
                CoinSource = CoinGiverTypeEnum.Chest,
            },
            chest with { Type = ChestObstacle2, DecreasedType = ChestObstacle1, Priority = 33, RefusesMallet = true },
            chest with { Type = ChestObstacle3, DecreasedType = ChestObstacle2, Priority = 32, RefusesMallet = true },
            egg with { Accepts = PowerBoost | Merge | DropDestroy, Priority = 256, PropellerScore = 500000 },
            egg with { Type = ChickenFlyBird2, Durability = ObstacleKind.Endless, Priority = 101, RefusesMallet = true },
            clock with { Durability = 2, DecreasedType = Clock2 },
            clock with { Type = Clock2 },
            clock with { Type = Clock3 },
        ];
    }

    /// <summary>An obstacle that hides whatever lies under it.</summary>
    private static ObstacleKind Solid => new(default) { HideDrop = true, IsMovableOnTransporterObstacle = true };

    /// <summary>
    /// Returns a copy, so a template passed in, such as spawnable, keeps its own drawing order for
    /// other rows.
    /// </summary>
    private static ObstacleKind Upright(ObstacleKind kind) => kind with { EnableCumulativeLayerOrderTL2BR = true };

    /// <summary>
    /// For kinds whose next layer is not simply the one below. Unlike Layers, it gives the goal to
    /// every row copied from the result and leaves DecreasedType and AreaGoal unset, so the rows
    /// must supply them where needed.
    /// </summary>
    private static ObstacleKind Changing(ObstacleItemType type, Goal goal) =>
        Solid with { Type = type, Family = type, Durability = 2, Priority = 31, Goal = goal, FamilyGoal = goal };

    /// <summary>
    /// Returns the layers of one family from the bottom up. Each hit removes the top layer, and the bottom one flies to the goal.
    /// </summary>
    private static ObstacleKind[] Layers(ObstacleKind common, params (ObstacleItemType Type, int PropellerScore)[] layers) =>
    [
        .. layers.Select((layer, layersBelow) => common with
        {
            Type = layer.Type,
            Family = layers[0].Type,
            DecreasedType = layersBelow == 0 ? default : layers[layersBelow - 1].Type,
            Durability = layersBelow + 1,
            Priority = common.Priority + layersBelow,
            Goal = layersBelow == 0 ? common.FamilyGoal : Goal.None,
            AreaGoal = common.AreaGoal == Goal.None ? common.FamilyGoal : common.AreaGoal,
            FliesToGoal = layersBelow == 0,
            PropellerScore = layer.PropellerScore,
        }),
    ];
}
