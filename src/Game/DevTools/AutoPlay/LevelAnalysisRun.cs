/*
 * Repeats one level on the screen and gathers a report of each finished play. StartLevelTest
 * stores the settings and asks the road for the level; the road's Opened event then brings Follow,
 * which sets up the robot and waits for the play to end. Each end adds a report and calls
 * PlayNextLevel, until the plays are used up and OnLevelEvaluationFinish writes the file.
 * LevelTestsettings is set only while a run is active, and the callbacks rely on that.
 */
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Analysis;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.DevTools;

/// <summary>One level, played again and again on the screen by the semi-professional robot, and then a report of all plays.</summary>
public sealed class LevelAnalysisRun
{
    private const float UsualSpeed = 3;

    public bool isTestActive => LevelTestsettings is not null;

    /// <summary>As in 2/10.</summary>
    public string Progress => $"{currentPlay}/{LevelTestsettings?.AIautoPlayRepeatAmount}";

    /// <summary>The run is over. Tells where its report lies, or why there is none.</summary>
    public event Action<string>? Finished;

    private readonly TesterTools tools;
    private readonly GameApp app;
    private readonly ILevelRoad road;
    private readonly List<Match3LevelCheckRunReport> LevelTestReports = [];
    private MatchLevelCheckSettings? LevelTestsettings;
    private long AutoPlayStartTime;
    /// <summary>
    /// Counts the plays started, so it is already 1 during the first play.
    /// </summary>
    private int currentPlay;

    private long Now => app.Game.Timestamp.GetServerTimeInSeconds;

    public LevelAnalysisRun(TesterTools tools, ILevelRoad road)
    {
        (this.tools, app, this.road) = (tools, tools.App, road);
        // The handler stays attached between runs, so Follow itself has to ignore levels opened
        // without one.
        road.Opened += Follow;
    }

    public void StartLevelTest(MatchLevelCheckSettings settings)
    {
        if (isTestActive || app.SceneController.IsLoadingState) return;
        // Comes before RunsUnwatched is set, because OnlyLevelAutoPlay clears that flag when it
        // stops.
        tools.Harness.StopAutoPlayLevels();
        LevelTestReports.Clear();
        (LevelTestsettings, currentPlay, AutoPlayStartTime) = (settings with { timeScale = settings.timeScale ?? UsualSpeed }, 0, Now);
        road.IsMeasuring = app.Ui.Stage.RunsUnwatched = true;
        PlayNextLevel();
    }

    /// <summary>Ends the run with the plays that are over.</summary>
    public void CreateCandyLevelReportNow()
    {
        if (OnLevelEvaluationFinish(isForced: true)) road.Leave();
    }

    private void PlayNextLevel()
    {
        if (LevelTestsettings is not { } settings) return;
        if (currentPlay >= settings.AIautoPlayRepeatAmount)
        {
            // Ends the run before leaving, so that a step raised by the departure finds no active
            // run and records nothing.
            OnLevelEvaluationFinish(isForced: false);
            road.Leave();
            return;
        }
        // The increment inside this message is what advances the run. Without it, the check above
        // would never end the run.
        app.Game.Log.Debug($"[PROTOTYPE] Run: {++currentPlay}");
        road.Try(() => app.Levels.LoadLevel(settings.Level, settings.LevelNo));
    }

    private void Follow(LevelVisit visit)
    {
        if (LevelTestsettings is not { } settings) return;
        // The report and the robot share this seed, so the seed in a report belongs to the robot
        // that made its moves.
        var (play, seed) = (visit.Play, app.Game.DiceFor("AutoPlay").NextSeed());
        var report = Match3LevelAnalysisManager.Follow(play, seed);
        var robots = new Match3AIAutoPlayer(play, new(seed));
        RobotHands.SetSpeed(app, settings.timeScale!.Value);
        visit.Screen.Overlay(new Row(0, tools.Bench.Say(Progress, 44, BenchInk.Gold))
        {
            Ground = tools.Bench.Art("Well"),
            Size = new(200, 70),
            Place = new(Stage.Width / 2, 1550),
        });
        visit.At(PlayStep.News, () => RobotHands.CloseCards(app, visit));
        visit.At(PlayStep.Playing, () =>
        {
            // The limit is set only before the first move, so a later return to this step leaves
            // the moves alone.
            if (settings.MaximumMoves > 0 && play.Moves.GetMadeMoves == 0) play.Moves.SetMoveLimit(settings.MaximumMoves);
            robots.StartAutoPlay(settings.Agent);
        });
        // Each of these steps comes when the board is at rest.
        visit.At(PlayStep.GoalsComplete, () => End(PlayResult.Won));
        visit.At(PlayStep.OutOfMoves, () => End(PlayResult.Lost));
        visit.At(PlayStep.Stuck, () => End(PlayResult.Stuck));
        // Giving up the level ends the whole run, and the abandoned play gets no report.
        visit.At(PlayStep.Lost, CreateCandyLevelReportNow);

        void End(PlayResult result)
        {
            if (!isTestActive) return;
            LevelTestReports.Add(report(result, null));
            app.Game.Log.Debug($"[PROTOTYPE] {LevelTestReports[^1]}");
            PlayNextLevel();
        }
    }

    /// <returns>False when no run was under way.</returns>
    internal bool OnLevelEvaluationFinish(bool isForced)
    {
        if (LevelTestsettings is not { } settings) return false;
        (LevelTestsettings, road.IsMeasuring, app.Ui.Stage.RunsUnwatched) = (null, false, false);
        RobotHands.SetSpeed(app, 1);
        // Level 12 with default settings, ended early at second 1000, gives
        // MainUser-12-SemiProfessional-1000_forced.csv before cleaning.
        var name = ToolFolder.Clean($"{settings.LevelType}-{settings.LevelNo}-{settings.Label}-{Now}{(isForced ? "_forced" : "")}.csv");
        var file = $"{settings.CreatedreportFolder}/{name}";
        var fault = tools.Files.Append(file, AnalysisReport.Create(settings, LevelTestReports, AutoPlayStartTime, Now));
        var news = fault is null ? $"The report is {tools.Files.PathOf(file)}" : $"The report can't be written: {fault}";
        if (fault is null) app.Game.Log.Info(news);
        else app.Game.Log.Error(news);
        tools.Bench.ShowToast(news, fault is null ? ToastMessageType.Info : ToastMessageType.Error);
        // Raised even if writing failed. The run is already cleared here, so handlers see
        // isTestActive as false.
        Finished?.Invoke(news);
        return true;
    }
}
