/*
 * Shows kinds as a grid of cells and hands the pressed one to the caller's callback. The static
 * methods turn their kinds into options and open the panel: goals come in two titled groups, while
 * the other kinds go through Open as one group without a title. A strip at the bottom names the
 * cell under the pointer, fed by an event of the shared bench.
 */
using Dornapel.Game.Board;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Levels;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The panel for picking a kind of goal, sweet, obstacle or block.</summary>
public sealed class KindPicker : BenchDialog
{
    private const float CellSize = 64;

    /// <summary>
    /// The groups are counted, tested and then laid out, so they are enumerated several times and
    /// should be finished collections, not costly queries. An empty group is left out together with
    /// its title.
    /// </summary>
    private KindPicker(LevelEditorManager editor, string icon, Words title, params (Words? Title, IEnumerable<Option> Options)[] groups)
        : base(editor.Bench, icon, title, WidthFor(groups.Sum(group => group.Options.Count())))
    {
        BlackBG.IsVisible = false;
        ClosesOnPressBeside = true;
        foreach (var (caption, options) in groups.Where(group => group.Options.Any()))
            Content.Put(caption is null ? null : Bench.Caption(caption), Bench.Grid(options.Select(CellOf)));

        var name = Bench.Say("");
        Content.Put(new Row(Gap.None, name) { Ground = Bench.Art("Card"), FillsWidth = true, Height = 48 });
        Body.Pivot = new(1, 0);
        Body.Place = new(1484, 160);
        Bench.HoverChanged += ShowName;
        // The bench belongs to the editor, not to this panel. Without this step it would keep
        // calling ShowName after the panel has ended.
        Life.AtEnd(() => Bench.HoverChanged -= ShowName);

        Node CellOf(Option option) => Bench.Cell(option.Picture(CellSize - 12), option.Name, new(CellSize), () =>
        {
            // Closes first, so the callback runs, and may open another dialog, with this panel
            // already closed.
            Close();
            option.Pick();
        }, cornerText: option.Supply);

        // Only cells have the look "Cell"; hovering over anything else clears the strip.
        void ShowName() => name.Words = Bench.Hovered is { Look: "Cell" } cell ? cell.Name : "";
    }

    public static void OfGoals(LevelEditorManager editor, Words title, IEnumerable<Match3TargetItemEnum> taken,
        Action<Match3TargetItemEnum> pick)
    {
        // A big penguin never leaves, so no level may ask for one.
        Match3TargetItemEnum[] doNotShowTargets = [Match3TargetItemEnum.None, Match3TargetItemEnum.BigPenguin, .. taken];
        // The lookup is filled at once, and a key without goals yields an empty group instead of
        // an error. So if the level gives none of the goals, the first group simply doesn't
        // appear.
        var goals = Enum.GetValues<Match3TargetItemEnum>().Except(doNotShowTargets)
            .ToLookup(goal => editor.CheckTotalTargetTypesAvailableInBoard(goal) > 0, GenerateTargetOptionItem);
        var goalsInLevel = goals[true];
        var otherGoals = goals[false];
        editor.App.Ui.Open(new KindPicker(editor, "Goals", title,
            (editor.Names.Text("LevelGives"), goalsInLevel), (editor.Names.Text("NotInLevel"), otherGoals)));

        Option GenerateTargetOptionItem(Match3TargetItemEnum goal)
        {
            var supply = editor.CheckTotalTargetTypesAvailableInBoard(goal);
            // Only a real count is shown in the corner: a supply of 12 gives "12", while 0 and
            // Unlimited leave it empty.
            var isCounted = supply is > 0 and < EditorTargetCounterSystem.Unlimited;
            return new(size => editor.Bench.Picture(Match3TargetItemsImages.Of(goal, editor.Level), size), editor.Names.Of(goal),
                () => pick(goal), isCounted ? $"{supply}" : "");
        }
    }

    /// <summary>
    /// Intersect keeps the order of DropTypeOperations.All and drops duplicates, so the caller's
    /// order has no effect.
    /// </summary>
    public static void OfDrops(LevelEditorManager editor, Words title, IEnumerable<DropItemType> types, Action<DropItemType> pick) =>
        Open(editor, "Sweets", title, DropTypeOperations.All.Intersect(types).Select(Match3ToolData.NewropTypeTool),
            tool => pick(tool.DropItemType));

    /// <summary>
    /// Keeps the caller's order and any duplicates, unlike the picker for drops.
    /// </summary>
    public static void OfObstacles(LevelEditorManager editor, Words title, IEnumerable<ObstacleItemType> types,
        Action<ObstacleItemType> pick) =>
        Open(editor, "Obstacles", title, types.Select(Match3ToolData.NewObstacleType), tool => pick(tool.ObstacleItemType));

    /// <summary>
    /// Passes the whole tool to the callback, because the caller has to tell sweets, obstacles and
    /// blocks apart.
    /// </summary>
    public static void OfAnything(LevelEditorManager editor, Words title, Action<Match3ToolData> pick) => Open(editor, "Search", title,
    [
        .. DropTypeOperations.All.Where(DropKinds.Exists).Select(Match3ToolData.NewropTypeTool),
        .. EditorSameTypeValidator.Families.Select(family => Match3ToolData.NewObstacleType(family.Key)),
        .. SquareGroupBlocksOperations.All.Select(Match3ToolData.NewSquareGroupBlock),
    ], pick);

    private static void Open(LevelEditorManager editor, string icon, Words title, IEnumerable<Match3ToolData> kinds,
        Action<Match3ToolData> pick)
    {
        // Collected into a list, so that the repeated passes in the constructor don't build the
        // options again.
        List<Option> options =
        [
            .. kinds.Select(kind => new Option(size => editor.Pictures.Of(kind, size), editor.Names.Of(kind), () => pick(kind))),
        ];
        editor.App.Ui.Open(new KindPicker(editor, icon, title, (Title: null, options)));
    }

    /// <summary>
    /// Counts the options of all groups together. Up to 60 give 7 columns and a width of 60 + 7 ×
    /// 70 = 550; from 61 on there are 10 columns and a width of 760.
    /// </summary>
    private static float WidthFor(int optionCount)
    {
        var columns = optionCount > 60 ? 10 : 7;
        return 60 + columns * (CellSize + 6);
    }

    /// <summary>
    /// The picture is a function of the size, so the cell decides how large it is drawn: 52, which
    /// is the cell size less 12.
    /// </summary>
    private sealed record Option(Func<float, Node> Picture, Words Name, Action Pick, string Supply = "");
}
