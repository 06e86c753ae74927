/*
 * Arranges the editor's parts on the stage and decides which panel the settings column shows. The
 * constructor creates the parts once, and a function that follows the middle node then places and
 * sizes them to suit the tools. The parts share their state through the manager and its Tools: the
 * tool bar and the tabs write to Tools, and their labels read it back through functions. Shown
 * chooses the settings from the tab, the section and the chosen step or square.
 */
using System.Numerics;
using Dornapel.Game.App;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Editor;

/// <summary>The editor's whole screen: the palettes on the left, the board, and the level's settings on the right.</summary>
public sealed class LevelEditorUIManager : Node
{
    /// <summary>
    /// The top bar and the panels take fixed heights, 84 + 948 = 1032 together, and the status line
    /// gets the rest: 48 on a stage that is 1080 high.
    /// </summary>
    private const float Top = 84;
    private const float PanelHeight = 948;
    private const float BarHeight = 68;

    public LevelEditorManager Manager { get; }

    public EditorBoardView Board { get; }

    private Bench Bench => Manager.Bench;

    private MyEditorInputController Tools => Manager.Tools;

    private KindNames Names => Manager.Names;

    public LevelEditorUIManager(LevelEditorManager editor)
    {
        Manager = editor;
        // Has to come first, because the status line and the top bar take their sizes from this
        // node's Width and Height.
        this.CoverStage(editor.App.Ui);
        Board = new(editor);
        var middle = Add(Bench.At(0, Top, new Node()));
        // Added before the board, so that the board is drawn over the dots.
        var ground = middle.Add(Bench.At(0, 0, new DottedGround(Bench) { IsStill = true }));
        middle.Add(Bench.At(0, BarHeight, Board));
        var bar = middle.Add(Bench.At(8, 8, ToolBar()));

        var palettes = Add<Node>(Bench.At(8, Top, new MainEditorUIHandler(editor, PanelHeight)));
        var settings = Add(SettingsPanel());
        // With the panels shown, the middle runs from 512 to 1488, which leaves a gap of 8 before
        // the settings at 1496. With them hidden, it takes the whole width but for 8 on each side.
        Bench.Follow(middle, _ =>
        {
            palettes.IsVisible = !Tools.HidesPanels;
            settings.IsVisible = !Tools.HidesPanels;
            middle.X = Tools.HidesPanels ? 8 : 512;
            middle.Size = new(Tools.HidesPanels ? Width - 16 : 976, PanelHeight);
            ground.Size = middle.Size;
            // The board gets what the tool bar leaves: 948 - 68 = 880 in height.
            Board.Size = middle.Size - new Vector2(0, BarHeight);
            bar.Width = middle.Width - 16;
            // Comes after the new sizes are set, because the board has to be shown at its new
            // size.
            Board.Show();
        });

        Add(Bench.At(0, Top + PanelHeight, new StatusLine(editor, Board) { Size = new(Width, Height - Top - PanelHeight) }));
        var top = Add(new CandyLevelButtons(editor) { Width = Width });
        var shortcuts = Add(new ShortcutManager(editor, top.LevelNo));
        top.ShortcutsRequested += shortcuts.ShowKeys;
    }

    /// <summary>Shows the editor on the stage.</summary>
    /// <exception cref="Levels.BrokenLevelException">The level exists, but can't be read.</exception>
    public static LevelEditorUIManager Open(GameApp app, LevelFiles files, LevelAddress address) =>
        app.Ui.SceneLayer.Add(new LevelEditorUIManager(new(app, files, address)));

    protected override void Paint(Painter painter) => painter.DrawBox(BenchInk.Ground, default, Size);

    private Node SettingsPanel()
    {
        var panel = Bench.At(1496, Top, new Panel(Bench.Art("Panel")) { Size = new(416, PanelHeight), IsStill = true });
        var tabs = Enum.GetValues<EditorTab>().Select(tab => Bench.Tab(Names.Of(tab), () => Tools.Tab = tab, () => Tools.Tab == tab));
        panel.Add(Bench.At(16, 14, new Row(6, tabs) { Width = 384 }));
        // The key tells when the content has to be made again. An edit that leaves the key as it
        // is keeps the panel, and with it the field that is being typed in. The height of 868 ends
        // 8 above the panel's lower edge.
        panel.Add(Bench.At(16, 72, Bench.Scrolling(384, PanelHeight - 80, () => Shown().Key, () => Shown().Make())));
        return panel;
    }

    /// <summary>The subject of the panel on the right, and a function that creates its content.</summary>
    private (object Key, Func<Node> Make) Shown()
    {
        var level = Manager.Level;

        // The board's size limits the coordinates that can be typed, so panels with such fields are made again when it changes.
        var size = (Manager.Level.boardWidth, Manager.Level.boardHeight);
        // The first case that fits wins. The tabs for the level and its limits come first, so they
        // show their panels whatever is chosen on the board.
        if (Tools.Tab == EditorTab.Level) return (Tools.Tab, () => new LevelPanel(Manager));
        if (Tools.Tab == EditorTab.Limits) return (Tools.Tab, () => new LevelLimitOperations(Manager));
        // A step past the end of the lesson falls through to the cases for squares: with three
        // steps, ChosenStep 3 has no panel.
        if (Tools is { Section: EditorSection.Lesson, ChosenStep: >= 0 and var step } && step < level.tutorialBaseData.Count)
            return ((step, size), () => new EditorTutorialDataInputGroup(Manager, step));
        // The chosen square may be one that the level doesn't have, so it is looked up before a
        // panel is made for it.
        if (Tools.Chosen is not { } at || level.SquareAt(at) is null)
            return (Tools.Tab, () => Bench.Note(Names.Text("ChosenNote")));
        // The key has the block's own square, not the chosen one, so choosing another square of
        // the same block keeps the panel. A new type in the same place makes a new one.
        return LevelBlocks.At(level, at) is { } block
            ? ((block.At, block.Type, size), () => new BlockProperySelection(Manager, block.At))
            : (at, () => new SquarePanel(Manager, at));
    }

    private Row ToolBar()
    {
        var layerMenu = Bench.Menu(Names.Text("Layer"), Enum.GetValues<CandyLayer>,
            layer => new(Names.Text($"Layer/{layer}"), "editor/IconLayers"),
            () => Tools.Layer, layer => Tools.Layer = layer);
        layerMenu.FillsWidth = false;
        layerMenu.Width = 164;

        // The button looks pressed while some layers are not fully shown, as a reminder that the
        // board isn't complete.
        var otherLayers = Bench.Tool("Eye", Names.Text("OtherLayers"), ShowNextVisibility, () => Tools.Visibility != LayerVisibility.All);
        otherLayers.Hint = () => Names.Text("Visibility", ("shown", Names.Of(Tools.Visibility)));

        var zoom = Bench.Say(() => $"{Board.Zoom * 100:0}%", Bench.Small, BenchInk.Quiet);
        zoom.Width = 56;
        zoom.Align = Align.Middle;

        // Both functions ask for Tools.Layer at each call, so the slider follows the layer menu
        // and changes that layer only.
        var candyLayerSlider = Bench.Slider(Names.Text("Opacity"), () => Tools.GetLayerImageAlpha(Tools.Layer),
            percent => Tools.SetLayerImageAlpha(Tools.Layer, percent), 0, 100, 90);
        // The zoom factors undo each other, 0.8 * 1.25 = 1, so one press on each leads back to the
        // same zoom.
        return new(5,
        [
            .. Enum.GetValues<EditorActionMod>().Select(CandyEditorPointerButton), new Spacer(2, 0),
            Bench.Filling(Bench.Say(() => Names.Of(Tools.CurrentActionMode), Bench.Small, Colour.Of("#ffb3d4"))),
            layerMenu, Bench.When(() => Tools.Layer != CandyLayer.Grid, otherLayers),
            candyLayerSlider,
            Bench.Tool("Less", Names.Text("ZoomOut"), () => Board.OnChangeZoomValue(0.8f)), zoom,
            Bench.Tool("Add", Names.Text("ZoomIn"), () => Board.OnChangeZoomValue(1.25f)),
            Bench.Tool("Fit", Names.Text("Fit"), Board.ResetToDefaultPos),
        ])
        { Ground = Bench.Art("Card"), Padding = new(8, 5) };

        // Goes through the values 0, 1 and 2 and back to 0. A member with the value 3 would not be
        // reached unless the 3 here grew too.
        void ShowNextVisibility() => Tools.Visibility = (LayerVisibility)(((int)Tools.Visibility + 1) % 3);
    }

    /// <summary>
    /// The member's own name is also the name of its icon, so a renamed or new member needs an icon
    /// to match.
    /// </summary>
    private Node CandyEditorPointerButton(EditorActionMod pointer)
    {
        // Pressing the active tool again puts it down.
        var button = Bench.Tool($"{pointer}", Names.Of(pointer),
            () => Tools.CurrentActionMode = Tools.CurrentActionMode == pointer ? EditorActionMod.Choose : pointer,
            () => Tools.CurrentActionMode == pointer);
        button.Hint = () => $"{button.Name} ({ShortcutManager.KeyOf(pointer)})";
        return button;
    }

    private sealed class DottedGround(Bench bench) : Node
    {
        protected override void Paint(Painter painter)
        {
            var dot = bench.Art("Ground");
            // The last tiles of a row or column can reach past the edge, and the clip cuts them
            // off. Draw takes a tile's centre, hence the added halves.
            painter.BeginClip(0, 0, Width, Height);
            for (var y = 0f; y < Height; y += dot.Height)
                for (var x = 0f; x < Width; x += dot.Width)
                    painter.Draw(dot, x + dot.Width / 2, y + dot.Height / 2, dot.Width, dot.Height);
            painter.EndClip();
        }
    }
}
