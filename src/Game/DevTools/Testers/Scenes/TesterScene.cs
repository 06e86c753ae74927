/*
 * Runs a scene as a tester's game, with options that turn the tools on and keep expected lines out
 * of the log. The first read of Tools plugs in the features, and OpenLevel and OpenCheats both
 * start with it before they bring up a level or the home screen.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Home;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.DevTools;

/// <summary>A small scene in a tester's game.</summary>
public abstract class TesterScene : AppScene
{
    private static readonly string[] ExpectedInLog = ["Test exception", "Open Panel rate us", "SkipLevel", "MultiResCapture", "no folder"];

    protected TesterTools Tools => field ??= Plug();

    protected override GameOptions ChangeOptions(GameOptions usual) => usual with
    {
        IsTester = true,
        // Empty settings, because a scene has no folder for captures.
        ReadData = name => name == CaptureRunner.SettingsFile ? "{}" : usual.ReadData(name),
        Log = new((level, line) =>
        {
            if (!ExpectedInLog.Any(line.Contains)) usual.Log.Write(level, line);
        }),
    };

    protected void OpenLevel(DebugTab tab)
    {
        Tools.Debug.Tab = tab;
        Tools.Debug.ShowDebugUI();
        Tools.Debug.LoadLevel(27);
        // Advances at most 60 steps of 0.25 s, closing one info popup in each, and stops early
        // once the level is being played.
        for (var seconds = 0.0; seconds < 15 && Tools.Debug.Visit?.Play.State.Step != PlayStep.Playing; seconds += 0.25)
        {
            AdvanceTime(0.25);
            Ui.Panels.OfType<CandyInfoPopup>().FirstOrDefault()?.Close();
        }
        Tools.Debug.Visit?.Play.Lesson.SkipTutorial();
    }

    protected CheatPanel OpenCheats(CheatTab tab)
    {
        var tools = Tools; // Plugs in the features that the home screen shows.
        Game.SPrefs.SetInt(DBKeys.Level, 27);
        Ui.SceneLayer.Add(App.Home.Make().View);
        return Ui.Open(new CheatPanel(tools, tab));
    }

    private TesterTools Plug()
    {
        App.SceneController.Register(MyScenes.LevelScene, App.Home.Make);
        // These come before TestersFeature, which creates no tools without the level road, and
        // whose tools look for the rooms only once, in their constructor.
        IFeature[] features = [new SavingsFeature(), new DailyBonusFeature(), new LevelRoadFeature(), new RoomsFeature()];
        foreach (var feature in features) App.Plug(feature);
        var tools = App.Plug(new TestersFeature()).Tools!;
        // Replaces the initial rate of 0, which would be drawn in red.
        tools.Fps.Show(59.94);
        return tools;
    }
}
