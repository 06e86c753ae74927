using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.Editor;

/// <summary>Finds the layer of each thing from the game's tables.</summary>
public static class CandyDataMaps
{
    public static CandyLayer GetLayer(this ObstacleItemType type)
    {
        if (EditorSameTypeValidator.IsRope(type)) return CandyLayer.Wall;
        // Carpets and belts aren't in the table.
        if (!ObstacleKinds.Exists(type) || type.CheckIsIceLayer()) return CandyLayer.Floor;
        return ObstacleKinds.Get(type) switch
        {
            { Rim: not null } or { HoldsDrop: true, IsMovableObstacle: true } => CandyLayer.UpperDrop,
            { HideChocoKulfi: true } or { HoldsDrop: true } or { Link: not null } => CandyLayer.Top,
            _ => CandyLayer.Drop,
        };
    }

    public static CandyLayer GetLayer(this SquareFlag flag) => flag.Mark switch
    {
        "Spawn" or "BalloonSpawn" => CandyLayer.MetaEnter,
        "Exit" => CandyLayer.MetaExit,
        "NoShuffle" => CandyLayer.NoShuffle,
        "NoSpread" => CandyLayer.NoYellowJelly,
        _ => CandyLayer.NoCreamMachine,
    };

    /// <summary>The size of a hidden piece, as columns x rows.</summary>
    public static string ChocoKulfiTypeToShortName(ChocoKulfiEnum piece) =>
        KindNames.SizeOf(new(SquareGroupBlockType.None) { Piece = piece }).Replace('×', 'x');

    /// <summary>A copy of the level with only the content of the shown layers. All squares stay.</summary>
    public static CandyLevelData Only(this CandyLevelData level, Func<CandyLayer, bool> isShown)
    {
        var copy = level.Copy();
        foreach (var square in copy.BaseSquares)
        {
            square.obstaclesItemData.RemoveAll(obstacle => !isShown(obstacle.obstacleType.GetLayer()));
            if (!isShown(CandyLayer.Drop)) square.Drop = DropItemType.None;
            foreach (var flag in SquareFlag.All.Where(flag => !isShown(flag.GetLayer()))) flag.Set(square, false);
        }
        LevelBlocks.Set(copy, LevelBlocks.Of(copy).Where(block => isShown(block.IsHidden ? CandyLayer.ChocoKulfi : CandyLayer.Cover)));
        if (!isShown(CandyLayer.MetaEnter)) copy.candyPortalData.Clear();
        if (!isShown(CandyLayer.Floor)) copy.transporterObstaclePortals.Clear();
        return copy;
    }
}
