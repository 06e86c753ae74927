/*
 * Lays two sheets over a level and slides them in and out. The upper one holds the tab buttons and
 * the page for debug.Tab; the lower one holds the buttons for the next tap. Whether they are open
 * or folded, and which tab is chosen, is kept in the debug manager. The panel only reads that
 * state through functions, so a press changes the manager and the sheets follow.
 */
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>The testers' two sheets, above and below the board.</summary>
internal sealed partial class DebugPanel : Node
{
    /// <summary>
    /// Measured in the panel's own units: the constructor scales the panel by TesterTools.Scale, so
    /// dividing by it here makes the sheet exactly as wide as the stage.
    /// </summary>
    private const float SheetWidth = Stage.Width / TesterTools.Scale;
    private const float TopHeight = 216;
    private const float BottomHeight = 212;
    /// <summary>
    /// The part of the lower sheet that stays in view when folded; the other 212 - 56 = 156 units
    /// slide below the edge.
    /// </summary>
    private const float FoldedHeight = 56;

    private readonly TesterTools tools;
    private readonly LevelVisit visit;
    private readonly Bench bench;
    private readonly Match3CandyDebugManager debug;
    private readonly EditorMatch3DebugTool actions;

    public DebugPanel(TesterTools tools, LevelVisit visit)
    {
        this.tools = tools;
        this.visit = visit;
        bench = tools.Bench;
        debug = tools.Debug;
        // Takes bench and debug, so it must come after both are assigned, and before
        // actions.Rows() is called below.
        actions = new(bench, debug);
        Pivot = TopLeft;
        Scale = TesterTools.Scale;
        Size = tools.App.Ui.Stage.Size / TesterTools.Scale;
        AddSheet(isUpper: true, () => debug.IsOpen ? 0 : -TopHeight, Head(), bench.Live(() => debug.Tab, () => [Page()]));
        AddSheet(isUpper: false, () => Height - VisibleBottomHeight(), actions.Rows());
        // The loop has no end of its own, so it is run with the panel's Life.
        tools.App.Game.Clocks.Real.Run(KeepRefreshing(), Life);
    }

    /// <summary>
    /// Adds one sheet whose vertical place follows y. Closed, the upper sheet rests at -216 and the
    /// lower one at Height, just outside the panel.
    /// </summary>
    private void AddSheet(bool isUpper, Func<float> y, params IEnumerable<Node> rows)
    {
        var height = isUpper ? TopHeight : BottomHeight;
        // The sheet is a control, so that presses don't reach what it covers.
        var sheet = Add(new Control { Size = new(SheetWidth, height), Pivot = TopLeft });
        // The ground reaches beyond the screen, so that only its edge towards the board is seen.
        const float overhang = 20;
        var ground = new Column(Gap.None) { Ground = bench.Art("Panel"), Size = new(SheetWidth + 2 * overhang, height + overhang) };
        sheet.Add(Bench.At(-overhang, isUpper ? -overhang : 0, ground));
        sheet.Add(Bench.At(0, 0, new Column(5, rows) { Size = sheet.Size, Padding = new(8, 5), Gravity = Gravity.Top }));
        bench.Gliding(sheet, y, place =>
        {
            sheet.Y = place;
            // Both comparisons are strict, so a sheet resting at its closed place is hidden, while
            // one that is still gliding or only folded stays visible.
            sheet.IsVisible = place > -height && place < Height;
        });
    }

    private float VisibleBottomHeight()
    {
        if (!debug.IsOpen) return 0;
        return debug.IsFolded ? FoldedHeight : BottomHeight;
    }

    // Robots and printouts change without a press.
    private IEnumerable<Wait> KeepRefreshing()
    {
        while (true)
        {
            yield return Wait.Seconds(0.1);
            // Closed sheets show nothing that could be out of date, so the refresh is skipped.
            if (debug.IsOpen) bench.Refresh();
        }
    }

    private Row Head()
    {
        var inside = new Row(Gap.None, bench.Icon("Tester", 38)) { Size = new(42) };
        var ladybug = new BenchButton(bench, look: null, inside) { Name = "Cheats" };
        Action toggleSheets = debug.ShowDebugUI;
        return bench.Keys(
        [
            bench.Pressing(ladybug, () => tools.TogglePanel(CheatTab.Player)),
            .. Enum.GetValues<DebugTab>().Select(tab => bench.SmallTab($"{tab}", () => debug.Tab = tab, () => debug.Tab == tab)),
            FrameRateView.ForPanelHead(tools),
            bench.Tool("Close", "Hide", toggleSheets, face: "ButtonRed"),
        ]);
    }

    /// <summary>
    /// More is the fallback, so a new tab without an arm here would show its rows.
    /// </summary>
    private Column Page() => new(5, debug.Tab switch
    {
        DebugTab.Level => LevelRows(),
        DebugTab.Look => [LookRow()],
        DebugTab.Robots => RobotRows(),
        _ => MoreRows(),
    })
    { FillsWidth = true };

    private Label Caption(string words) => bench.Say(words, 16, BenchInk.Quiet);
}
