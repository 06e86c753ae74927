using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.DevTools;

/// <summary>The state and commands of the testers' panel in a level. It outlives the levels, so the panel reopens as it was left.</summary>
public sealed class Match3CandyDebugManager
{
    /// <summary>The search for the next level ends at this number.</summary>
    private const int MaxLevelNumber = 500;

    /// <summary>The level on the screen; null elsewhere.</summary>
    public LevelVisit? Visit { get; private set; }

    public MyBoardItemSquareDebugActionCompo? Board { get; private set; }

    public bool IsOpen { get; private set; }

    public DebugTab Tab { get; set; }

    /// <summary>Whether the sheet with the actions for the next tap is folded down.</summary>
    public bool IsFolded { get; set; }

    public Match3DebugActionMod Match3DebugActionMod { get; set; }

    public bool enableCandySquareDebug { get; private set; }

    public bool enablePropellerTargetDebug { get; private set; }

    public int LevelNumber => app.Levels.currentLevelNo;

    private readonly GameApp app;
    private readonly ILevelRoad road;

    public Match3CandyDebugManager(GameApp app, ILevelRoad road)
    {
        this.app = app;
        this.road = road;
        road.Opened += visit =>
        {
            Visit = visit;
            Board = new(visit.Play);
            Match3DebugActionMod = Match3DebugActionMod.Swap;
            visit.Life.AtEnd(() =>
            {
                Visit = null;
                Board = null;
            });
        };
    }

    /// <summary>Opens the panel, or closes it if it is open.</summary>
    public void ShowDebugUI()
    {
        IsOpen = !IsOpen;
        Match3DebugActionMod = Match3DebugActionMod.Swap;
    }

    public void ToggleCandySquareDebuging()
    {
        enableCandySquareDebug = !enableCandySquareDebug;
        enablePropellerTargetDebug = false;
    }

    public void TogglePropellerTargetDebug()
    {
        enablePropellerTargetDebug = !enablePropellerTargetDebug;
        enableCandySquareDebug = false;
    }

    /// <summary>Applies the chosen action to a square, and clears the choice: the next tap works as it does for a player.</summary>
    public bool Tap(MyBoardItemSquarePosition pos)
    {
        var mod = Match3DebugActionMod;
        var db = app.Game.MyDB;
        Match3DebugActionMod = Match3DebugActionMod.Swap;
        // A tester's booster is free. In the player's own level, the game takes it from the stock, so the stock gets one more first.
        var booster = SquareAction.All.First(action => action.Mod == mod).Booster;
        if (booster != Match3BoosterType.None && Visit is { IsReal: true } visit && visit.Play.Boosters.InLevel.CanUseOn(booster, pos))
            db.SaveRewardData(booster, db.GetRewardData(booster) + 1);
        return Board?.Apply(mod, pos) ?? false;
    }

    public void LoadTutorialIfAvailable()
    {
        if (Visit?.Play is not { } play || play.Lesson.IsAnyTutorialActive) return;
        // A lesson needs its board as it was at the start.
        if (play.Data.tutorialBaseData.Count > 0) ResetClick();
        else app.Ui.Toast("This level has no lesson.");
    }

    /// <summary>Opens the level after the latest numbered one, or the player's current level if there was none.</summary>
    public void NextLevelButtonClick()
    {
        var next = LevelNumber > 0 ? LevelNumber + 1 : app.Game.MyDB.CurrentLevel;
        // Above the limit, only the next number is tried.
        var levelsToTry = Math.Max(1, MaxLevelNumber + 1 - next);
        LoadLevel(Enumerable.Range(next, levelsToTry));
    }

    public void LoadPreviousLevel() => LoadLevel(Enumerable.Range(1, Math.Max(0, LevelNumber - 1)).Reverse());

    public void LoadLevelAgain()
    {
        // The editor's level may not be stored yet. The number is 0 until a numbered level has been loaded.
        if (app.Levels.IsEditorMode || LevelNumber == 0) ResetClick();
        else LoadLevel(LevelNumber);
    }

    public void JumpToLevel(string text)
    {
        if (CheatManager.NumberIn(text) is not { } number) return;
        if (Exists(number)) LoadLevel(number);
        else app.Ui.Toast($"There is no level {number}.");
    }

    /// <summary>Raises the player's level by one, and opens that level.</summary>
    /// <param name="isFree">Whether the level costs no life and doesn't count for events. Without lives, it is always free.</param>
    public void FullyFreshNextLevel(bool isFree = false)
    {
        if (app.SceneController.IsLoadingState) return;
        var number = app.Game.MyDB.CurrentLevel + 1;
        app.Levels.Score.SetLevelCheat(number);
        if (!Exists(number)) road.Leave();
        else if (isFree || !app.Game.HeartRefillTimer.CanPlay) LoadLevel(number);
        else road.Enter(Match3BoosterItemSelection.Nothing);
    }

    public void LoadTestingLevelNow() => road.StartTrial(app.Levels.LoadTestLevel);

    public void NewCandyBoardButtonClick() => road.StartTrial(app.Levels.GenerateRandomLevel);

    /// <summary>Restarts the level with these boosters. They cost nothing, like boosters from a timer.</summary>
    public void ResetClick(params Match3BoosterType[] boosters) => road.StartTrial(() => app.Levels.ResetCurrentLevelData(
        boosters.Aggregate(new Match3BoosterItemSelection(), (chosen, booster) => chosen.Add(booster, isFromTimer: true))));

    public void LoadLevel(int number) => road.StartTrial(() => app.Levels.LoadLevel(number));

    public bool Exists(int number) => number > 0 && app.Levels.GetLevelData(number) is not null;

    // Opens the first of these levels that exists, or else the same level again.
    private void LoadLevel(IEnumerable<int> numbers) => LoadLevel(numbers.FirstOrDefault(Exists, LevelNumber));
}
