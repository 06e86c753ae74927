using Dornapel.Game.App;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.DevTools;

/// <summary>Plays one level again and again on the screen with a robot, and writes a report of all plays.</summary>
public sealed class Match3LevelAnalysisManager
{
    public bool isTestActive => LevelTestsettings is not null;

    /// <summary>The current play and the number of plays, such as 2/10.</summary>
    public string Progress => $"{currentPlay}/{LevelTestsettings?.AIautoPlayRepeatAmount}";

    /// <summary>Raised at the end of a run, with a sentence that says where the report is, or why there is none.</summary>
    public event Action<string>? Finished;

    private readonly TesterTools tools;
    private readonly GameApp app;
    private readonly ILevelRoad road;
    private readonly List<Match3LevelCheckRunReport> LevelTestReports = [];
    private MatchLevelCheckSettings? LevelTestsettings;
    private long AutoPlayStartTime;
    private int currentPlay;

    private long Now => app.Game.Timestamp.GetServerTimeInSeconds;

    public Match3LevelAnalysisManager(TesterTools tools, ILevelRoad road)
    {
        this.tools = tools;
        app = tools.App;
        this.road = road;
        road.Opened += PlaySettingsOnce;
    }

    public void StartLevelTest(MatchLevelCheckSettings settings)
    {
        if (isTestActive || app.SceneController.IsLoadingState) return;
        tools.Harness.StopAutoPlayLevels();
        LevelTestReports.Clear();
        LevelTestsettings = settings;
        currentPlay = 0;
        AutoPlayStartTime = Now;
        app.Ui.Stage.RunsUnwatched = true;
        road.IsMeasuring = true;
        PlayNextLevel();
    }

    /// <summary>Ends the run early, and reports the finished plays.</summary>
    public void CreateCandyLevelReportNow()
    {
        var wasActive = OnLevelEvaluationFinish(isForced: true);
        if (wasActive) road.Leave();
    }

    private void PlayNextLevel()
    {
        if (LevelTestsettings is not { } settings) return;
        if (currentPlay >= settings.AIautoPlayRepeatAmount)
        {
            OnLevelEvaluationFinish(isForced: false);
            road.Leave();
            return;
        }
        currentPlay++;
        app.Game.Log.Debug($"[PROTOTYPE] Run: {currentPlay}");
        road.StartTrial(() => app.Levels.LoadLevel(settings.Level, settings.LevelNo));
    }

    /// <summary>Prepares a level that has just opened: the robot plays it, and its end is reported.</summary>
    private void PlaySettingsOnce(LevelVisit visit)
    {
        if (LevelTestsettings is not { } settings) return;
        var play = visit.Play;
        var seed = app.Game.DiceFor("AutoPlay").NextSeed();
        var createReport = LevelSimulator.Follow(play, seed);
        var robot = new Match3AIAutoPlayer(play, new(seed));
        RobotHelpers.SetSpeed(app, settings.timeScale);
        var testingModeOverlayTextUI = tools.Bench.Say(Progress, 44, BenchInk.Gold);
        var testingModeOverlayUI = new Row(0, testingModeOverlayTextUI)
        {
            Ground = tools.Bench.Art("Well"),
            Size = new(200, 70),
            Place = new(Stage.Width / 2, 1550),
        };
        visit.Screen.Overlay(testingModeOverlayUI);
        visit.At(PlayStep.News, () => RobotHelpers.CloseCards(app, visit));
        visit.At(PlayStep.Playing, StartWithSelectedAI);
        // In these three steps the board is at rest, so the report is complete.
        visit.At(PlayStep.GoalsComplete, OnMatch3LevelComplete);
        visit.At(PlayStep.OutOfMoves, OnMatch3LevelFail);
        visit.At(PlayStep.Stuck, () => End(PlayResult.Stuck));
        // The tester has given up the level, which ends the whole run.
        visit.At(PlayStep.Lost, CreateCandyLevelReportNow);

        void StartWithSelectedAI()
        {
            if (settings.MaximumMoves > 0 && play.Moves.GetMadeMoves == 0) play.Moves.SetMoveLimit(settings.MaximumMoves);
            robot.StartAutoPlay(settings.Agent);
        }

        void OnMatch3LevelComplete() => End(PlayResult.Won);

        void OnMatch3LevelFail() => End(PlayResult.Lost);

        void End(PlayResult result)
        {
            if (!isTestActive) return;
            const string? noNote = null;
            LevelTestReports.Add(createReport(result, noNote));
            app.Game.Log.Debug($"[PROTOTYPE] {LevelTestReports[^1]}");
            PlayNextLevel();
        }
    }

    /// <summary>Ends the run, and writes its report.</summary>
    /// <returns>False if no run was active.</returns>
    internal bool OnLevelEvaluationFinish(bool isForced)
    {
        if (LevelTestsettings is not { } settings) return false;
        LevelTestsettings = null;
        road.IsMeasuring = false;
        app.Ui.Stage.RunsUnwatched = false;
        RobotHelpers.SetSpeed(app, 1);
        var file = AnalysisReport.FileOf(settings, Now, isForced);
        var fault = tools.Files.Append(file, AnalysisReport.Create(settings, LevelTestReports, AutoPlayStartTime, Now));
        var news = fault is null ? $"The report is {tools.Files.PathOf(file)}" : $"The report can't be written: {fault}";
        if (fault is null) app.Game.Log.Info(news);
        else app.Game.Log.Error(news);
        tools.Bench.ShowToast(news, fault is null ? ToastMessageType.Info : ToastMessageType.Error);
        Finished?.Invoke(news);
        return true;
    }
}
