/*
 * Edits the level's candyInfoData: whether the card is shown, its title and text, and its picture.
 * The picture is either a named image or a kind of thing from the game, and a name takes
 * precedence. KindOnCard works out the kind from several stored fields, and Pick fills those same
 * fields from the chosen tool. All edits pass through Set.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The settings of the card that introduces something new before the level.</summary>
public sealed class NewsPanel : EditorPanel
{
    private CandyInfoData News => Level.candyInfoData;

    public NewsPanel(LevelEditorManager editor) : base(editor) => Put(
        Bench.Tick(Text("News"), () => News.IsShowCandyInfo, SetShown),
        // The fields are built again when the card is switched on or off, or gets another picture.
        Bench.Live(() => News.IsShowCandyInfo ? (News.picture, Names.Of(KindOnCard).ToString()) : null, Fields));

    /// <summary>
    /// The order decides: an obstacle wins over a block, and a block counts only if its type is not
    /// None. Anything else is read as a sweet, which may be None.
    /// </summary>
    private Match3ToolData KindOnCard => News switch
    {
        { IsObstacle: true } => Match3ToolData.NewObstacleType(News.ObstacleItemType),
        { IsSquareGroup: true, SquareGroupBlockType: not SquareGroupBlockType.None } =>
            Match3ToolData.NewSquareGroupBlock(PlacedBlock.New(News.SquareGroupBlockType)),
        _ => Match3ToolData.NewropTypeTool(News.DropItemType),
    };

    private void SetShown(bool isOn) => Set(news =>
    {
        news.IsShowCandyInfo = isOn;

        // A new card begins with a picture of a cup.
        var kind = KindOnCard;
        var hasObstacleOrBlock = kind.Action != EditorActionSelection.DropType;
        // Blank means no obstacle, no block, no sweet and no named image. A card that was switched
        // off with a picture thus gets the same one back.
        var isBlank = !hasObstacleOrBlock && kind.DropItemType == DropItemType.None && news.picture is null;
        if (isOn && isBlank) news.DropItemType = DropItemType.BlueCup;
    });

    private Node[] Fields()
    {
        // Matches the null that the constructor's Live call watches while the card is off.
        if (!News.IsShowCandyInfo) return [];
        var picture = News.picture is { } name ? Bench.Picture(name, 40) : Manager.Pictures.Of(KindOnCard, 40);
        return
        [
            Bench.Line(
                Bench.Cell(picture, Text("NewsPicture"), new(52), Pick),
                Field("NewsTitle", () => News.headerText, (news, text) => news.headerText = text, 324)),
            Field("NewsText", () => News.descText, (news, text) => news.descText = text, 384),
            PictureField(),
        ];
    }

    private void Set(Action<CandyInfoData> change) => Change(level => change(level.candyInfoData));

    private BenchField Field(string key, Func<string> get, Action<CandyInfoData, string> set, float width) =>
        Bench.Text(Text(key), get, text => Set(news => set(news, text)), width, hint: Text(key));

    /// <summary>
    /// The data stores null for no named image, while the field shows an empty text, so both
    /// directions convert. Clearing the field brings back the picture of KindOnCard. FaultIn
    /// returns null for a name that can be used.
    /// </summary>
    private BenchField PictureField() => Bench.Follow(
        new BenchField(Bench, Text("OtherPicture"), 384, isFigure: false, hint: Text("OtherPicture"))
        {
            SetsOnLeaving = true,
            Read = () => News.picture ?? "",
            Write = name => Set(news => news.picture = name == "" ? null : name),
            FaultIn = name => name == "" || IsPicture(name) ? null : Text("NoPicture", ("name", name)),
        }, field => field.Show());

    /// <summary>
    /// Names that are rooted or contain two dots are turned down before the gallery is asked.
    /// </summary>
    private bool IsPicture(string name) =>
        !name.Contains("..") && !Path.IsPathRooted(name) && Manager.App.Ui.Stage.Gallery.Has(name);

    private void Pick() => KindPicker.OfAnything(Manager, Text("NewsPicture"), tool => Set(news =>
    {
        // A named image would hide the new choice, so it is cleared. The other fields are all set,
        // even to their defaults, because an old IsObstacle would otherwise still decide in
        // KindOnCard.
        news.picture = null;
        news.DropItemType = tool.DropItemType;
        news.ObstacleItemType = tool.ObstacleItemType;
        news.IsObstacle = tool.ObstacleItemType != default;
        news.IsSquareGroup = tool.Block is not null;
        news.SquareGroupBlockType = tool.Block?.Type ?? default;
    }));
}
