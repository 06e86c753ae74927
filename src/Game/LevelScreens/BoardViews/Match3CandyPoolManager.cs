using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Platform.Art;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Draws nothing, but keeps the pictures ready that a move may bring onto the board.</summary>
internal sealed class Match3CandyPoolManager : Node
{
    private static readonly string[] Others =
        ["drops/RocketFlying", "drops/PropellerBody", "drops/PropellerDisc", "drops/PropellerBlades", "effects/Shadow",
            "effects/GlowYellow", "board/TileShine"];

    private readonly List<Picture> pictures;
    private readonly float square;

    public Match3CandyPoolManager(Level level, BoardBrush brush)
    {
        square = brush.Plan.Square;
        var specials = DropKinds.Everything.Where(kind => kind.IsPowerBoost).Select(kind => kind.Type);
        var drops = level.DropSet.Drops.Select(drop => drop.Type).Concat(specials).Where(DropKinds.Exists).Select(brush.Pictures.Of);
        var layers = level.Board.GetAllSquares.SelectMany(square => square.Container?.ObstaclesItemModel ?? [])
            .Select(obstacle => obstacle.Kind).Distinct()
            .SelectMany(LayersBelow).Select(brush.Pictures.Of);
        pictures = [.. drops.Concat(layers).Concat(Others.Select(name => brush.Pictures[name])).Distinct()];
    }

    protected override void Paint(Painter painter)
    {
        foreach (var picture in pictures) painter.Keep(picture, square, square);
    }

    private static HashSet<ObstacleItemType> LayersBelow(ObstacleKind kind)
    {
        // Some open and shut by turns: their layers go round in a circle.
        var layers = new HashSet<ObstacleItemType>();
        for (var type = kind.DecreasedType; type != ObstacleItemType.None && layers.Add(type);)
            type = ObstacleKinds.Get(type).DecreasedType;
        return layers;
    }
}
