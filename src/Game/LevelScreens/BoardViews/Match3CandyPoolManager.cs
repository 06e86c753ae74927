/*
 * Collects the pictures that the level may need and has the painter prepare them at the size of a
 * square whenever the node is painted. The constructor builds that list once from the drop set,
 * the special sweets, the layers beneath the obstacles on the board and a few fixed names.
 * InitilizePool is independent of any instance: it multiplies the sweets, obstacles and ropes of a
 * level by the particles in their clips.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Art;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.LevelScreens;

/// <summary>Keeps pictures ready for the next moves, and counts the particles to prepare. It draws nothing.</summary>
internal sealed class Match3CandyPoolManager : Node
{
    private static readonly string[] OtherPictures =
        ["drops/RocketFlying", "drops/PropellerBody", "drops/PropellerDisc", "drops/PropellerBlades", "effects/Shadow",
            "effects/GlowYellow", "board/TileShine"];

    /// <summary>The obstacle families that burst into the same crumbs, and the maximum number of obstacles to prepare for.</summary>
    private static readonly (string Name, int MaxObstacles, ObstacleItemType[] Families)[] EffectPools =
    [
        ("IceParticle", 50, [IceLayer1]),
        ("SimpleBoxParticle", 50, [SimpleBox1]),
        ("CrossRopeParticle", 50, [CrossRope1]),
        ("WaterMelonParticle", 50, [WaterMelon1]),
        ("PinkJellyParticle", 50, [PinkJelly1]),
        ("CreamParticle", 50, [WhiteCream1, YellowCream1]),
        ("CoinParticle", 50, [CoinObstacle]),
        ("IceObstacleLayerParticle", 50, [IceObstacleLayer1]),
        ("YellowJellyParticle", 10, [YellowJelly1]),
        ("RibbonParticle", 50, [Ribbon1]),
        ("MoneyBankParticle", 10, [MoneyBankObstacle]),
        ("TshirtParticle", 10, [Tshirt1]),
    ];

    private const int MaxRopes = 10;

    private readonly List<Picture> pictures;
    private readonly float squareSide;

    public Match3CandyPoolManager(Level level, BoardBrush brush)
    {
        squareSide = brush.Plan.Square;
        // Special sweets are added whether or not the drop set lists them. The final Distinct
        // removes the repeats.
        var specials = DropKinds.Everything.Where(kind => kind.IsPowerBoost).Select(kind => kind.Type);
        var drops = level.DropSet.Drops.Select(drop => drop.Type).Concat(specials).Where(DropKinds.Exists).Select(brush.Pictures.Of);
        // Takes the layers that appear once an obstacle is hit, not its present one. Distinct
        // kinds come first, so each chain is followed once, however many squares hold that kind.
        var layers = level.Board.GetAllSquares.SelectMany(square => square.Container?.ObstaclesItemModel ?? [])
            .Select(obstacle => obstacle.Kind).Distinct()
            .SelectMany(LayersBelow).Select(brush.Pictures.Of);
        pictures = [.. drops.Concat(layers).Concat(OtherPictures.Select(name => brush.Pictures[name])).Distinct()];
    }

    /// <summary>Returns the number of particles that fly when all sweets and obstacles burst at once, up to the limits above.</summary>
    public static int InitilizePool(Level level, BurstLibrary bursts)
    {
        var squares = level.Board.GetAllSquares.Where(square => square.IsBase).ToList();
        // Obstacles on the board and hidden ice are counted together by family. A lookup gives an
        // empty sequence for a missing family, so its count is simply 0.
        var obstacleAmounts = squares.SelectMany(square => square.Container?.ObstaclesItemModel ?? [])
            .Concat(squares.Select(square => level.HiddenPieces?.GetIceObstacle(square.Pos)).OfType<BoardCandyObstacleItemModel>())
            .ToLookup(obstacle => obstacle.Kind.Family);
        // Each set bit is one rope: a value of 5, binary 101, adds two.
        var ropes = Math.Min(MaxRopes, squares.Sum(square => int.PopCount((int)square.BreakableRopes)));

        // The red sweet stands for all colours.
        var sweetCrumbs = squares.Count * Crumbs($"{DropItemType.RedColor}", State.Destroy);
        var obstacleCrumbs = EffectPools.Sum(InitilizeObstacleParticlePool);
        var ropeCrumbs = ropes > 0 ? ropes * Crumbs("BreakableRope", State.Break) : 0;
        return sweetCrumbs + obstacleCrumbs + ropeCrumbs;

        int InitilizeObstacleParticlePool((string Name, int MaxObstacles, ObstacleItemType[] Families) pool)
        {
            // The limit applies to the families together: 30 white and 40 yellow creams make 70,
            // which is cut to 50.
            var count = Math.Min(pool.MaxObstacles, pool.Families.Sum(family => obstacleAmounts[family].Count()));
            // Leaving here keeps obstacles that the level doesn't have from being logged as
            // missing particles.
            if (count == 0) return 0;
            // The first family's clip stands for the whole pool.
            var crumbsOfOne = Crumbs($"{pool.Families[0]}", State.Break);
            if (crumbsOfOne == 0) level.Log.Error($"InitilizeObstacleParticlePool :: Missing Particles{pool.Name}");
            return count * crumbsOfOne;
        }

        // A cue names either a shared burst or, with the thing's name appended, its own, such as
        // "cue.RedColor". Names found in neither form are filtered out before the library is
        // indexed, and so count as 0.
        int Crumbs(string thing, string state) => level.Clips.Get(thing, state).Cues
            .Where(cue => cue.Kind == CueKind.Particles)
            .Select(cue => bursts.Has(cue.Name) ? cue.Name : $"{cue.Name}.{thing}")
            .Where(bursts.Has)
            .Sum(name => bursts[name].Count);
    }

    protected override void Paint(Painter painter)
    {
        foreach (var picture in pictures) painter.Prepare(picture, squareSide, squareSide);
    }

    /// <summary>
    /// The kind's own type is left out unless the chain leads back to it: for A to B to A, starting
    /// at A, the result is B and A.
    /// </summary>
    private static HashSet<ObstacleItemType> LayersBelow(ObstacleKind kind)
    {
        var layers = new HashSet<ObstacleItemType>();
        var type = kind.DecreasedType;

        // An obstacle that opens and shuts again and again comes back to an earlier layer. Add then returns false.
        while (type != ObstacleItemType.None && layers.Add(type)) type = ObstacleKinds.Get(type).DecreasedType;
        return layers;
    }
}
