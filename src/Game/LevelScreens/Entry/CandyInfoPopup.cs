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
    private const float PictureSize = 320;

    public TextButton OkButton { get; }

    public CandyInfoPopup(Ui ui, CandyInfoData news) : base(ui, news.headerText, height: 900)
    {
        var art = Stage.Gallery;
        var picture = art[PictureOf(news)];
        var scale = PictureSize / Math.Max(picture.Width, picture.Height);
        Body.Add(new Sprite(picture) { Size = new(scale * picture.Width, scale * picture.Height), Place = new(450, 310) });
        Body.Add(new Label(Stage.Lettering, news.descText, 54) { Colour = Ink.Cocoa, Room = new(720, 150), Place = new(450, 590) });
        OkButton = Body.Add(new TextButton(Stage, Tint.Green, Stage.Texts["Button/GotIt"], 460, 150) { Place = new(450, 770), IsMain = true });
        OkButton.Pressed += Close;
    }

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
