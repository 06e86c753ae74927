using Dornapel.Game.Board;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Square = Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Game.Editor;

/// <summary>The sequence of things that a spawner or a machine makes.</summary>
public sealed class EditorPatterDataToUI : EditorPanel
{
    private const int MaxItems = 200;

    private readonly Func<CandySpawnPatternTypeData> getSpawnPatterData;
    private readonly Action<CandySpawnPatternTypeData> setSpawnPatterData;
    private int currentPatternItem = -1;
    private bool offersObstacles;

    private List<SpawnPatternItemData> Items => getSpawnPatterData().patternItems;

    private bool IsItemChosen => currentPatternItem >= 0 && currentPatternItem < Items.Count;

    /// <param name="isBrush">Whether this is the pattern for painting. If so, the Copy button copies from a square on the board.</param>
    public EditorPatterDataToUI(
        LevelEditorManager editor, Words title, Func<CandySpawnPatternTypeData> getSpawnPatterData,
        Action<CandySpawnPatternTypeData> setSpawnPatterData, bool isBrush = false)
        : base(editor)
    {
        this.getSpawnPatterData = getSpawnPatterData;
        this.setSpawnPatterData = setSpawnPatterData;
        var patternType = Bench.Menu(Text("Order"), Enum.GetValues<CandySpawnPatternEnumTypes>, kind => Names.Of(kind),
            () => getSpawnPatterData().CandyPatterntype, kind => UpadeUIFromCustomEdit(pattern => pattern.CandyPatterntype = kind));
        var isGeneratorToggle =
            Bench.Tick(Text("Generator"), () => getSpawnPatterData().isGenerator,
                isOn => UpadeUIFromCustomEdit(pattern => pattern.isGenerator = isOn));
        var isImmediateSpawnToggle = Bench.Tick(Text("Immediate"), () => getSpawnPatterData().isImmediateSpawnAvailable,
            isOn => UpadeUIFromCustomEdit(it => it.isImmediateSpawnAvailable = isOn));
        var m_CopyButton =
            isBrush ? PickButton(Text("CopyPattern"), CopySquarePattern, "Copy") : Bench.Tool("Copy", Text("CopyPattern"), Copy);
        var m_PasteButton = Bench.Follow(Bench.Tool("Paste", Text("PastePattern"), () => setSpawnPatterData(Tools.CopiedData!)),
            paste => paste.IsEnabled = Tools.CopiedData is not null);
        Put(
            Bench.Heading("Spawns", title),
            Bench.Line(
                Bench.Caption(Text("Order")), patternType,
                m_CopyButton, m_PasteButton),
            Bench.Line(isGeneratorToggle, isImmediateSpawnToggle),
            // Live fills its column again whenever its first function returns something else.
            Bench.Live(() => string.Join(' ', Items.Select(item => (item.dropItemType, item.obstacleItemType))), () => [ItemGrid()]),
            Bench.Live(() => (IsItemChosen, offersObstacles), () => IsItemChosen ? OpenBigPanel() : []));
    }

    /// <summary>Whether the item can hold a sweet: it is only a sweet, or an obstacle with space for one.</summary>
    private static bool HoldsDrop(SpawnPatternItemData item)
    {
        var type = item.obstacleItemType;
        return type == ObstacleItemType.None || (ObstacleKinds.Exists(type) && ObstacleKinds.Get(type).HoldsDrop);
    }

    /// <summary>The item's sweet. If none is set, but there is space for one, this is a random colour.</summary>
    private static DropItemType DropOf(SpawnPatternItemData item) =>
        item.dropItemType == DropItemType.None && HoldsDrop(item) ? DropItemType.RandomDropColor : item.dropItemType;

    /// <summary>Changes a copy of the pattern, and stores the copy.</summary>
    private void UpadeUIFromCustomEdit(Action<CandySpawnPatternTypeData> change)
    {
        var pattern = LevelCopies.Of(getSpawnPatterData());
        change(pattern);
        setSpawnPatterData(pattern);
    }

    /// <summary>Adds an empty item to the pattern, and chooses it.</summary>
    private void GenerateFreshSpawnPrefab()
    {
        currentPatternItem = Items.Count;
        UpadeUIFromCustomEdit(pattern => pattern.patternItems.Add(new()));
    }

    /// <summary>Removes the chosen item from the pattern.</summary>
    private void RemoveSpawnPattern() => UpadeUIFromCustomEdit(pattern => pattern.patternItems.RemoveAt(currentPatternItem));

    private void Copy()
    {
        Tools.CopiedData = LevelCopies.Of(getSpawnPatterData());
        Bench.ShowToast(Text("PatternCopied"));
    }

    private bool CopySquarePattern(Square at)
    {
        var pattern = LevelBlocks.At(Level, at)?.Pattern ?? Level.SquareAt(at)?.spawnPattern;
        if (pattern is null or { IsEmpty: true })
        {
            Manager.Warn(Text("NoPattern", ("place", KindNames.Of(at))));
            return false;
        }
        setSpawnPatterData(LevelCopies.Of(pattern));
        return true;
    }

    private Row ItemGrid()
    {
        var well = Bench.Grid(Items.Select(EditorSpawnPatternScrollItem));
        var add = Bench.Cell(Bench.Icon("Add"), Text("AddItem"), new(60), GenerateFreshSpawnPrefab);
        add.Look = "Button";
        well.Put(Items.Count < MaxItems ? add : null);
        well.Ground = Bench.Art("Well");
        well.Padding = 8;
        return well;
    }

    private Node EditorSpawnPatternScrollItem(SpawnPatternItemData item, int place) => Bench.Cell(
        PictureOf(item, 46), Text("Item", place + 1), new(60), () => currentPatternItem = place,
        () => currentPatternItem == place);

    /// <summary>A picture of the item. A sweet inside an obstacle is shown small, in the corner.</summary>
    private Node PictureOf(SpawnPatternItemData item, float size)
    {
        var drop = Match3ToolData.NewropTypeTool(DropOf(item));
        if (item.obstacleItemType == ObstacleItemType.None) return Manager.Pictures.Of(drop, size);
        var picture = Manager.Pictures.Of(Match3ToolData.NewObstacleType(item.obstacleItemType), size);
        if (DropOf(item) is not (DropItemType.None or DropItemType.RandomDropColor))
            picture.Add(Manager.Pictures.Of(drop, size * 0.6f)).Anchor = new(0.75f);
        return picture;
    }

    /// <summary>The controls for the chosen item: everything that it can be, and a button to remove it.</summary>
    private IEnumerable<Node> OpenBigPanel()
    {
        var kinds = offersObstacles
            ? ObstacleKinds.Everything.Select(kind => kind.Type).Where(type => type != ObstacleItemType.ItemBlockPlaceholderEnum)
                .Append(ObstacleItemType.None).Order().Select(Match3ToolData.NewObstacleType)
            : DropTypeOperations.All.Order().Select(Match3ToolData.NewropTypeTool);
        yield return Bench.Line(
            Bench.Say(() => Text("Item", currentPatternItem + 1)),
            Bench.Tab(Text("Sweet"), () => offersObstacles = false, () => !offersObstacles),
            Bench.Tab(Text("Obstacle"), () => offersObstacles = true, () => offersObstacles));
        yield return Bench.Grid(
        [
            .. kinds.Select(SpawnPatternBigPanelOption),
            Bench.Cell(Bench.Icon("Delete"), Text("RemoveItem"), new(52), RemoveSpawnPattern),
        ]);
    }

    private Node SpawnPatternBigPanelOption(Match3ToolData kind) =>
        Bench.Cell(Manager.Pictures.Of(kind, 42), Names.Of(kind), new(52), () => Choose(kind),
            () => Items.ElementAtOrDefault(currentPatternItem) is { } item
                && (offersObstacles ? item.obstacleItemType == kind.ObstacleItemType : DropOf(item) == kind.DropItemType));

    // The sweet and the obstacle are chosen separately. If they can't lie together, the later choice replaces the earlier one.
    private void Choose(Match3ToolData kind) => UpadeUIFromCustomEdit(pattern =>
    {
        var item = pattern.patternItems[currentPatternItem];
        if (offersObstacles) item.obstacleItemType = kind.ObstacleItemType;
        else item.dropItemType = kind.DropItemType;
        if (HoldsDrop(item)) item.dropItemType = DropOf(item);
        else if (offersObstacles) item.dropItemType = DropItemType.None;
        else item.obstacleItemType = ObstacleItemType.None;
    });
}
