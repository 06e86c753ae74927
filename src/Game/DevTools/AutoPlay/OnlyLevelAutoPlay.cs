using System.Text.Json.Nodes;
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Robots;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Platform.Storage;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools;

/// <summary>Plays level after level with a robot, unattended. It accepts extra chances, and stores records and pictures.</summary>
public sealed partial class OnlyLevelAutoPlay : IAutoPlay
{
    /// <summary>A level is skipped after this many seconds of game time without a move.</summary>
    private const double MaxTimeForALevelToPlay = 200;

    /// <summary>The pause before the picture of a win, before the next level, and after an extra chance, in real seconds.</summary>
    private const double ShortPause = 0.5;

    public bool IsAutoPlay => road.AutoPlay == this;

    /// <summary>Whether a robot plays, or is about to.</summary>
    public bool IsAnyAgentActive => IsAutoPlay || aIAutoPlayManager is { IsAnyAgentActive: true };

    public PlayerType _PlayerType { get; private set; }

    public int TimeScale { get; private set; } = 1;

    /// <summary>The folder of the records, inside the testers' folder.</summary>
    public string saveLocation { get; private set; } = "reports";

    public string FilePrefix { get; set; } = "";

    /// <summary>The number of the level after which the run stops.</summary>
    public int LastLevel { get; set; } = int.MaxValue;

    /// <summary>Raised after the last level.</summary>
    public event Action? Finished;

    public int ExtraChanceTakenCounter => records?.ExtraChanceTakenCounter ?? 0;

    private readonly TesterTools tools;
    private readonly GameApp app;
    private readonly ILevelRoad road;

    /// <summary>The levels that already have a record in LevelFile.csv.</summary>
    private readonly HashSet<int> AddedLevels = [];
    private Action? actionToCallOnLevelFinish;
    private AIAgentKind? agent;
    private LevelVisit? visit;
    private LevelRecords? records;
    private Match3AIAutoPlayer? aIAutoPlayManager;
    private Routine? starting;
    private Routine? watching;

    /// <summary>The time at which the level was opened.</summary>
    private double LastRealTime;

    private bool hasLevelEnded;

    private Clock Real => app.Game.Clocks.Real;

    private int Number => visit!.Number;

    public OnlyLevelAutoPlay(TesterTools tools, ILevelRoad road)
    {
        this.tools = tools;
        app = tools.App;
        this.road = road;
        road.Opened += Follow;
    }

    public void SetTimeScale(int scale)
    {
        TimeScale = scale;
        if (IsAutoPlay) UpdateTimescale();
    }

    public void SetSaveLocation(string folder) => saveLocation = folder;

    /// <summary>Sets a callback for the end of this level. The callback replaces the records and the step to the next level.</summary>
    public void SetLevelFinishAction(Action finish) => actionToCallOnLevelFinish = finish;

    /// <param name="first">The first level, or null to start with the level on the screen.</param>
    /// <param name="robotToUse">The robot that plays in place of the player type's own.</param>
    public void Start(PlayerType type, int? first = null, AIAgentKind? robotToUse = null)
    {
        if (tools.Analysis.isTestActive) return;
        agent = robotToUse;
        if (first is { } number)
        {
            visit = null;
            tools.Debug.LoadLevel(number);
        }
        var wasOn = IsAutoPlay;
        _PlayerType = type;
        road.AutoPlay = this;
        app.Ui.Stage.RunsUnwatched = true;
        if (visit?.Play.State.Step != PlayStep.Playing) return;
        if (!wasOn) StartModuleNow();
        StartAgent();
    }

    /// <summary>Lets the aggressive robot finish the level on the screen, without any records.</summary>
    public void LetRobotLoose()
    {
        if (visit is null) app.Ui.Toast("No level is open.");
        else aIAutoPlayManager!.StartAIAgentRoutine();
    }

    public void StopAutoPlayLevels()
    {
        if (!IsAnyAgentActive) return;
        if (IsAutoPlay)
        {
            road.AutoPlay = null;
            app.Ui.Stage.RunsUnwatched = false;
        }
        watching?.Stop();
        StopAgent();
    }

    /// <summary>Gives up the level on the screen, and sets the player's level to the next one.</summary>
    public void SkippStuckLevel()
    {
        if (visit is null) return;
        app.Game.Log.Warn($"SkipLevel {Number}");
        TaskScreenShot($"Skipped {Number}", LevelStatus.SkipLevel);
        StopAgent();
        SetPlayersLevel(Number + 1);
    }

    /// <summary>Does the same as <see cref="SkippStuckLevel"/>, and opens the next level.</summary>
    public void NextLevelNow()
    {
        if (visit is null || hasLevelEnded || tools.Analysis.isTestActive) return;
        SkippStuckLevel();
        hasLevelEnded = true;
        tools.Debug.NextLevelButtonClick();
    }

    public void TakenExtraChance()
    {
        // Extra chances are only offered when no move is left.
        records!.TakenExtraChance(movesLeft: 0);
        StopAgent();
        starting = Real.Run(CheckForAutoPlayModule(), visit!.Life);
    }

    void IAutoPlay.MoveToNextLevel() => MoveToNextLevel(isLevelCompleted: false);

    public void MoveToNextLevel(bool isLevelCompleted, bool IsSkipLevel = false)
    {
        if (visit is null || hasLevelEnded) return;
        hasLevelEnded = true;
        records!.MoveAttempt(isLast: true);
        watching?.Stop();
        StopAgent();
        if (actionToCallOnLevelFinish is { } finish)
        {
            actionToCallOnLevelFinish = null;
            finish();
            return;
        }
        if (IsSkipLevel) TaskScreenShot($"Skipped {Number}", LevelStatus.SkipLevel);
        else if (isLevelCompleted) TaskScreenShot($"Completed{Number}", LevelStatus.CompletedLevels);
        else TaskScreenShot($"Failed{Number}", LevelStatus.FailedLevels);
        // GoOn opens the level after the player's level.
        SetPlayersLevel(Number);
        app.Game.Log.Info(FormattableString.Invariant($"TotalTimeConsumedByLastLevel{Real.Now - LastRealTime:0.0}"));
        if (AddedLevels.Add(Number)) Append("LevelFile.csv", records.GameExtraChanceTakenCount(isLevelCompleted));
        Append("StepLevelFile.csv", records.GameMovesDataCount(isLevelCompleted));
        Real.After(ShortPause, GoOn, visit.Life);
    }

    /// <summary>Sets the player's level, but only if the level on the screen is one of the game's own.</summary>
    private void SetPlayersLevel(int number)
    {
        if (Number > 0) app.Levels.Score.SetLevelCheat(number);
    }

    private void Follow(LevelVisit opened)
    {
        var play = opened.Play;
        visit = opened;
        records = new(play, opened.Number);
        LastRealTime = Real.Now;
        hasLevelEnded = false;
        aIAutoPlayManager = new(play, app.Game.DiceFor("AutoPlay").Split());
        opened.Life.AtEnd(() => visit = null);
        play.Level.Events.Swapped += (_, _) => Moved();
        play.Level.Events.Tapped += _ => Moved();
        play.State.StepChanged += step =>
        {
            if (IsAutoPlay && visit == opened) OnStepChanged(step);
        };
        if (IsAutoPlay) UpdateTimescale();

        void Moved()
        {
            if (aIAutoPlayManager.IsAnyAgentActive) records.MoveAttempt();
        }
    }

    private void OnStepChanged(PlayStep step)
    {
        switch (step)
        {
            case PlayStep.Offers or PlayStep.News:
                RobotHelpers.CloseCards(app, visit!);
                break;
            // Only at the start of a play. After an extra chance, TakenExtraChance starts the robot.
            case PlayStep.Playing when watching is not { IsRunning: true }:
                StartModuleNow();
                starting = Real.Run(CheckForAutoPlayModule(), visit!.Life);
                break;
            case PlayStep.GoalsMet:
                // This also resets the speed. At high speed, the bonus could begin before the picture is taken.
                StopAgent();
                Real.After(ShortPause, () => MoveToNextLevel(isLevelCompleted: true), visit!.Life);
                break;
            case PlayStep.Stuck:
                MoveToNextLevel(isLevelCompleted: false, IsSkipLevel: true);
                break;
        }
    }

    /// <summary>Takes the first picture of the level, and starts to watch for a standstill.</summary>
    private void StartModuleNow()
    {
        if (actionToCallOnLevelFinish is null) TaskScreenShot($"Start{Number}", LevelStatus.LevelStart);
        watching = visit!.Play.Level.Clock.Run(WatchForStandstill(visit.Play), visit.Life);
    }

    private IEnumerable<Wait> WatchForStandstill(MyCandyLevelMaster play)
    {
        int made;
        do
        {
            made = play.Moves.GetMadeMoves;
            yield return GameAutoPlayer.WaitUntilOrTimeout(play.Level.Clock, () => made != play.Moves.GetMadeMoves, MaxTimeForALevelToPlay);
        }
        while (made != play.Moves.GetMadeMoves);
        Real.After(0, () => MoveToNextLevel(isLevelCompleted: false, IsSkipLevel: true), visit!.Life);
    }

    /// <summary>Starts the robot after a pause.</summary>
    private IEnumerable<Wait> CheckForAutoPlayModule()
    {
        if (ExtraChanceTakenCounter > 0) yield return Wait.Seconds(ShortPause);
        var clock = app.Game.Clocks.Game;
        var start = clock.Now + app.Game.DiceFor("AutoPlay").Between(0.5, 1.3) + 1;
        yield return Wait.Until(() => clock.Now >= start);
        StartAgent();
    }

    private void StartAgent()
    {
        if (hasLevelEnded) return;
        visit!.Play.Boosters.InLevel.Deselect();
        var robot = aIAutoPlayManager!;
        if (agent is { } kind) robot.StartAutoPlay(kind);
        else if (_PlayerType == PlayerType.Begginner) robot.StartSimpleAIAgentAutoPlay();
        else if (_PlayerType == PlayerType.SemiPro) robot.StartSemiProAutoPlayModule();
        else if (_PlayerType == PlayerType.ProPlayer) robot.StartProfessionalAutoPlayModule();
        else robot.StartAggressiveAIAgentAutoPlay();
        UpdateTimescale();
    }

    private void StopAgent()
    {
        starting?.Stop();
        aIAutoPlayManager?.TernminateAIAutoPlayModule();
        RobotHelpers.SetSpeed(app, 1);
    }

    private void UpdateTimescale() => RobotHelpers.SetSpeed(app, TimeScale);

    private void GoOn()
    {
        // The test level and random levels have the number 0, and no next one.
        var isLast = Number == 0 || Number >= LastLevel || !tools.Debug.Exists(Number + 1);
        if (!IsAutoPlay) return;
        if (!isLast)
        {
            tools.Debug.FullyFreshNextLevel(isFree: true);
            return;
        }
        SetPlayersLevel(Number + 1);
        StopAutoPlayLevels();
        road.Leave();
        Finished?.Invoke();
    }

    /// <summary>Stores a picture of the stage.</summary>
    private void TaskScreenShot(string name, LevelStatus status)
    {
        var folder = NameOf(_PlayerType, status == LevelStatus.SkipLevel ? "SkipedLevels" : $"{status}");
        var (width, height) = app.Ui.Stage.UsualPixels;
        // At high speed the card with the goals is still closing when the play begins.
        app.Ui.PanelLayer.IsVisible = status != LevelStatus.LevelStart;
        var png = tools.Picture(width, height);
        app.Ui.PanelLayer.IsVisible = true;
        var fault = tools.Files.Write($"{folder}/{name}.png", png);
        Report(fault);
    }

    /// <summary>Adds a record as a line of JSON, whatever the file's ending says.</summary>
    private void Append(string file, JsonObject record)
    {
        var fault = tools.Files.Append(NameOf(_PlayerType, file), $"{record.ToJsonString()},");
        Report(fault);
    }

    private string NameOf(PlayerType type, string what) => $"{saveLocation}/{ToolFolder.Clean(FilePrefix)}{type}{what}";

    private void Report(string? fault)
    {
        if (fault is null) return;
        app.Game.Log.Error($"The robot's record can't be written: {fault}");
        app.Ui.Toast("The record can't be written.");
    }
}
