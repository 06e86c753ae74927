using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Platform.Chance;
using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.LevelScreens;

/// <summary>The pictures of the board's pieces for use outside the board, at any size.</summary>
public static class Match3BoardItemSpriteHandler
{
    /// <param name="dice">Picks the colour that a sweet of random colour is shown in.</param>
    public static string GetDropCandyItemSprite(DropItemType drop, Dice dice) => drop switch
    {
        DropItemType.RandomDropColor => $"drops/{(DropItemType)dice.Next((int)DropItemType.BlueColor, (int)DropItemType.RedColor + 1)}",
        DropItemType.RocketVertical => $"drops/{DropItemType.RocketHorizontal}",
        _ => $"drops/{drop}",
    };

    public static string GetBoardCandyObstacleItemSprite(ObstacleItemType obstacle) => obstacle switch
    {
        RopeLeft or RopeRight or RopeUp or RopeDown => "obstacles/Rope",
        BreakableRopeLeft or BreakableRopeRight or BreakableRopeUp or BreakableRopeDown => "obstacles/BreakableRope",
        TransporterObstacleLeft or TransporterObstacleRight or TransporterObstacleUp or TransporterObstacleDown =>
            "obstacles/TransporterSide",
        // The board's pictures of these obstacles join up with their neighbours and have no rim, so the pictures of the goals are used.
        (>= PinkJelly1 and <= PinkJelly6) or YellowJelly1 or IceLayer1 or IceLayer2 or IceLayer3 or IceLayer4 or BackCarpet =>
            $"goals/{obstacle}",
        _ => $"obstacles/{obstacle}",
    };

    // A block is drawn from many parts, so the picture of its goal or of one part stands for it.
    public static string GetSquareGroupBoxItemSprite(SquareGroupBlockType block)
    {
        if (!SquareGroupBlockKinds.Exists(block)) return $"blocks/{block}";
        var goal = SquareGroupBlockKinds.Get(block).Goal;
        if (goal != Match3TargetItemEnum.None) return Match3TargetItemsImages.Of(goal);
        return block switch
        {
            SquareGroupBlockType.WoodCutter => "blocks/WoodCutter.Blade",
            SquareGroupBlockType.PillerBalloon => "blocks/PillerBalloon.Top1",
            _ => $"blocks/{block}",
        };
    }

    /// <summary>Returns the picture of the item that a level presents as new.</summary>
    public static string Of(CandyInfoData newItem, Dice dice) => newItem switch
    {
        { picture: { } picture } => picture,
        { IsObstacle: true } => GetBoardCandyObstacleItemSprite(newItem.ObstacleItemType),
        { IsSquareGroup: true } => GetSquareGroupBoxItemSprite(newItem.SquareGroupBlockType),
        _ => GetDropCandyItemSprite(newItem.DropItemType, dice),
    };
}
