/*
 * Gives the editor's palettes their common title, tool cells and information cards, and creates
 * the palette for a section. The tool of a palette is not stored here: it is read from Tools under
 * the palette's Section, and a press on a cell writes it back through SelectCurrentSetDropType.
 * Cells compare that tool with their own to know whether they are chosen. Cells made here also
 * pass through WithCounts, which adds the counts and limits of the level to their hints.
 */
using Dornapel.Game.Board;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The base of the palettes on the left of the board.</summary>
public abstract class Palette : EditorPanel
{
    /// <summary>
    /// The key under which Tools keeps this palette's tool, so each section has its own choice.
    /// </summary>
    protected EditorSection Section { get; }

    /// <summary>The tool that is chosen in this palette, even while another palette is open.</summary>
    protected Match3ToolData Tool => Tools.ToolOf(Section);

    /// <summary>
    /// Runs before the body of a derived constructor, which can therefore put buttons into Title
    /// straight away.
    /// </summary>
    protected Palette(LevelEditorManager editor, EditorSection section) : base(editor)
    {
        Section = section;
        Title = Add(Bench.Line(Bench.Icon($"{section}", 38), Bench.Filling(Bench.Say(Names.Of(section), Bench.Large))));
        Title.Height = 46;
    }

    protected Row Title { get; }

    /// <summary>
    /// The last case covers the lesson and any section not named above it.
    /// </summary>
    public static Palette Of(LevelEditorManager editor, EditorSection section) => section switch
    {
        EditorSection.Squares => new ShapeCreateOperations(editor),
        EditorSection.Sweets => new DropTypeOperations(editor),
        EditorSection.Obstacles => new ObstacleTypeOperations(editor),
        EditorSection.Blocks => new SquareGroupBlocksOperations(editor),
        EditorSection.Spawns => new SpawnsOperations(editor),
        EditorSection.Exits => new ExitPointOperations(editor),
        EditorSection.Portals => new EditorPortalOperations(editor),
        EditorSection.Switches => new EditorSquareDiscardsOperations(editor),
        EditorSection.Areas => new MultiBoardOperations(editor),
        _ => new Match3TutorialDataEnteryPanel(editor),
    };

    protected void SelectCurrentSetDropType(Match3ToolData tool) => Tools.SetCurrentTool(Section, tool);

    /// <summary>
    /// By default the cell is chosen when the whole tool is equal to its own. A caller passes
    /// isChosen when a looser match should do, such as the same family. The picture is 12 smaller
    /// than the cell, so a cell of 64 holds one of 52.
    /// </summary>
    protected BenchButton Match3ToolButton(
        Match3ToolData tool, float size, Func<bool>? isChosen = null, Words? name = null, string cornerText = "") =>
        WithCounts(tool, Bench.Cell(
            Manager.Pictures.Of(tool, size - 12), name ?? Names.Of(tool), new(size), () => SelectCurrentSetDropType(tool),
            isChosen ?? (() => Tool == tool),
            cornerText));

    /// <summary>A large cell with its name below the picture.</summary>
    /// <param name="press">Called on a press. By default, the tool is taken in hand.</param>
    protected BenchButton NamedCell(Match3ToolData tool, Words? word = null, Func<bool>? isChosen = null, Action? press = null) =>
        WithCounts(tool, Bench.Cell(
            new Column(4, Manager.Pictures.Of(tool, 54), Bench.Say(word ?? Names.Of(tool), Bench.Small)), Names.Of(tool), new(112, 102),
            press ?? (() => SelectCurrentSetDropType(tool)), isChosen ?? (() => Tool == tool)));

    /// <summary>A card with the chosen tool, and the number of such things on the board.</summary>
    protected Column ToolCard(Func<Words> details, Func<Node?>? facts = null) => Bench.Live(() => Tool, () =>
    {
        // The card is made again when the tool changes, and facts is called anew for it; it may
        // return null if there is nothing to tell. The count is passed as a function, so it can
        // follow the board without a new card.
        var card = Bench.Stack(Portrait(Manager.Pictures.Of(Tool, 56), () => Names.Of(Tool), details), facts?.Invoke(),
            Fact(Text("OnTheBoard"), () => $"{Tool.CountOn(Level)}"));
        card.Ground = Bench.Art("Card");
        card.Padding = 14;
        card.Spacing = 4;
        return [card];
    });

    protected Row Fact(Words what, Func<Words> value) => Bench.Line(Bench.Caption(what), new Spacer(), Bench.Say(value, Bench.Small));

    /// <summary>The kinds of hits that open the obstacle or block.</summary>
    protected Row OpenedBy(HitSources hits)
    {
        (HitSources Source, string Key)[] names =
        [
            (HitSources.Neighbor | HitSources.DropDestroy, "Hit/Beside"), (HitSources.Match | HitSources.Merge, "Hit/Match"),
            (HitSources.PowerBoost, "Hit/Special"),
        ];
        // One source of a pair is enough: hits with Merge but not Match still give the words for a
        // match. If no pair applies, a dash is shown.
        var words = string.Join(", ", names.Where(name => (hits & name.Source) != 0).Select(name => Text(name.Key)));
        return Fact(Text("OpenedBy"), () => words == "" ? "-" : words);
    }

    /// <summary>Adds the tool's counts and limits in this level to the hint of a cell.</summary>
    private BenchButton WithCounts(Match3ToolData tool, BenchButton cell)
    {
        // Hidden pieces and this one block type word their figure as a total; other tools,
        // including those without a block, use the plain count.
        var key = tool.Block is { IsHidden: true } or { Type: SquareGroupBlockType.StraberryPieBlock } ? "TotalCount" : "Count";
        // Worked out whenever the hint is asked for, so the figures match the level at that
        // moment.
        cell.Hint = () => cell.Name + string.Concat(tool.GoalCountsOn(Level).Select(count => $"\n{Text(key, count)}")) + LimitOf(tool);
        return cell;
    }

    /// <summary>
    /// Brings the limits of drops and of obstacles into one shape, so that a single text serves
    /// both. Drops match by exact type, but obstacles by family, so a limit set for one layer is
    /// shown on all layers. The first match is used, with drops before obstacles; no match gives an
    /// empty text.
    /// </summary>
    private Words LimitOf(Match3ToolData tool)
    {
        var limits = Level.limitBoardItemData;
        var family = EditorSameTypeValidator.FamilyOf(tool.ObstacleItemType);
        return limits.dropItemLimitsData.Where(limit => limit.dropType == tool.DropItemType)
            .Select(limit => (Board: limit.boardLimit, Level: limit.levelLimit, Chance: limit.immediateProbability))
            .Concat(limits.obstacleItemLimitsData.Where(limit => EditorSameTypeValidator.FamilyOf(limit.obstacleItemType) == family)
                .Select(limit => (Board: limit.boardMaxLimit, Level: limit.levelMaxLimit, Chance: limit.immediateProbabilityItem)))
            .Select(limit => Text("Limited", ("board", limit.Board), ("level", limit.Level), ("chance", limit.Chance)))
            .FirstOrDefault() ?? "";
    }
}
