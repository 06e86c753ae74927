using Dornapel.Game.App;
using Dornapel.Game.Home;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools;

/// <summary>All tools of a tester, for one run of the game.</summary>
public sealed class TesterTools
{
    /// <summary>The panels are laid out at half their size, and scaled up by this factor.</summary>
    public const float Scale = 2;

    public GameApp App { get; }

    public Bench Bench => field ??= new(App.Ui, App.Life) { Scale = Scale, ToastPlace = new(Stage.Width / 2, 1440) };

    /// <summary>The folder of all reports and pictures.</summary>
    public ToolFolder Files { get; }

    public HUDFPS Fps { get; }

    public Match3CandyDebugManager Debug { get; }

    public OnlyLevelAutoPlay Harness { get; }

    public Match3LevelAnalysisManager Analysis { get; }

    public CaptureRunner Capture { get; }

    public CheatManager Cheats { get; }

    public MyCheatManager FeatureCheats { get; }

    /// <summary>The cheats for the rooms. Null in a game without rooms.</summary>
    public DecorationCheatManager? Decoration { get; }

    /// <summary>Whether the ladybug and the frame rate are shown.</summary>
    public bool IsShown { get; private set; } = true;

    /// <summary>False in the editor, which has no player to cheat for.</summary>
    public bool HasPlayer { get; init; } = true;

    private readonly Node frameRate;
    private TestModuleForStaff? staff;

    public TesterTools(GameApp app, ILevelRoad road)
    {
        App = app;
        Files = new(app.Game.Options.Data?.PathOf("testers"));
        Fps = new(app.Game.Clocks.Real, app.Life);
        frameRate = app.Ui.CoverLayer.Add(new FrameRateView(app.Ui, Fps, size: 24, counts: true)
        {
            Anchor = new(1, 0),
            Pivot = new(1, 0),
            X = -8,
            // The panels show the frame rate in their headers.
            IsHidden = () => !IsShown || Debug is { IsOpen: true, Visit: not null } || app.Ui.Panels is [.., CheatPanel],
        });
        Debug = new(app, road);
        Harness = new(this, road);
        Analysis = new(this, road);
        Capture = new(app, Files, Picture);
        Cheats = new(app);
        FeatureCheats = new(app.Sockets);
        Decoration = app.Find<RoomsFeature>() is { Areas: not null } rooms ? new(app.Game, rooms) : null;
        ToolActions.PlugInto(this);
        app.Game.Vexo_GameDelegates.onCheatModuleActive.Listen(ChangeObjectState, app.Life);
        app.SceneController.Entered.Listen(AddTools, app.Life);
    }

    /// <summary>Opens the cheats, or closes them if they are open.</summary>
    public void TogglePanel(CheatTab tab)
    {
        if (App.Ui.Panels.OfType<CheatPanel>().FirstOrDefault() is { } open) open.Close();
        else if (HasPlayer) App.Ui.Open(new CheatPanel(this, tab));
        else Bench.ShowToast("The editor has no player to cheat for.");
    }

    public void ChangeObjectState(bool isShown)
    {
        IsShown = isShown;
        staff?.ShowOrHideLadybug();
    }

    /// <summary>Draws the screen as a PNG, without the tools. The size of the window doesn't matter.</summary>
    public byte[] Picture(int width, int height)
    {
        Node?[] tools = [frameRate, staff, .. App.Ui.Panels.OfType<CheatPanel>()];
        var visibleTools = tools.OfType<Node>().Where(tool => tool.IsVisible).ToList();
        visibleTools.ForEach(tool => tool.IsVisible = false);
        var png = Snapshot.Png(App.Ui.Stage, width, height);
        visibleTools.ForEach(tool => tool.IsVisible = true);
        return png;
    }

    /// <summary>Adds the tools to a new scene. Any scene but a level ends the robots' runs.</summary>
    public void AddTools(MyScenes kind)
    {
        if (kind != MyScenes.Match3Scene)
        {
            Harness.StopAutoPlayLevels();
            Analysis.OnLevelEvaluationFinish(isForced: true);
        }
        if (staff is { Life.HasEnded: false }) staff.Remove();
        frameRate.IsVisible = kind != MyScenes.Editor;
        staff = kind == MyScenes.Editor ? null : App.Ui.SceneLayer.Add(new TestModuleForStaff(this));
    }
}
