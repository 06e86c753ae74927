/*
 * Builds a dialog from a piece of news: its header, a picture, its text and a button that closes
 * it. The rest of the code finds the picture's name from the kind of thing that is new.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using static Dornapel.Game.Board.ObstacleItemType;

namespace Dornapel.Game.LevelScreens;

/// <summary>Presents something new before the first level that has it.</summary>
public sealed class CandyInfoPopup : Dialog
{
    public TextButton OkButton { get; }

    public CandyInfoPopup(Ui ui, CandyInfoData news) : base(ui, news.headerText)
    {
        OkButton = ui.MainButton(Texts["Button/GotIt"], Close);
        Content.Put(ui.Picture(PictureOf(news), 320), ui.Text(news.descText, TypeSize.Large), OkButton);
    }

    /// <summary>
    /// The first matching arm wins, so a picture named in the news beats the rest. Ropes and belts
    /// come in four directions that share one picture, and must stand before the general obstacle
    /// arm, which builds the name from the type itself. A block with a goal shows that goal's
    /// picture; without one it shows its own, or the blade for the WoodCutter. What is neither
    /// obstacle nor block counts as a drop.
    /// </summary>
    private static string PictureOf(CandyInfoData news) => news switch
    {
        { picture: { } picture } => picture,
        { IsObstacle: true, ObstacleItemType: RopeLeft or RopeRight or RopeUp or RopeDown } => "obstacles/Rope",
        { IsObstacle: true, ObstacleItemType: BreakableRopeLeft or BreakableRopeRight or BreakableRopeUp or BreakableRopeDown } => "obstacles/BreakableRope",
        { IsObstacle: true, ObstacleItemType: TransporterObstacleLeft or TransporterObstacleRight or TransporterObstacleUp or TransporterObstacleDown } => "obstacles/TransporterSide",
        { IsObstacle: true } => $"obstacles/{news.ObstacleItemType}",
        { IsSquareGroup: true } => PictureOf(news.SquareGroupBlockType),
        _ => $"drops/{news.DropItemType}",
    };

    // A block is drawn from many parts. What it gives, or what is dangerous about it, says most.
    private static string PictureOf(SquareGroupBlockType block) => SquareGroupBlockKinds.Get(block).Goal is not Match3TargetItemEnum.None and var goal
        ? GoalPictures.Of(goal)
        : block == SquareGroupBlockType.WoodCutter ? "blocks/WoodCutter.Blade" : $"blocks/{block}";
}
