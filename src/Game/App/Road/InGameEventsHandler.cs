using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>
/// Keeps the player's streak and attempts, and reports levels to the listeners, so that the board doesn't depend on any event.
/// </summary>
public sealed class InGameEventsHandler
{
    /// <summary>The key of the level that has started and has no result yet.</summary>
    private const string UnderWayKey = "LevelUnderWay";

    public Vexo_LevelPlayInfoData PlayInfo { get; }

    public int CurrentWinStreak => game.MyDB.GetIntData(DBKeys.CurrentWinStreak);

    /// <summary>The number of levels lost or left since the last win.</summary>
    public int TotalTryToCompleteLevel => game.MyDB.GetIntData(DBKeys.TotalTryToCompleteLevel);

    private readonly GameRoot game;
    private readonly Socket<ILevelListener> listeners;
    private bool isUseBoosterInThisLevel;

    /// <summary>True from the start of a level until it is lost, or until its fireworks are over.</summary>
    private bool isCounting;

    public InGameEventsHandler(GameRoot game, PlayerLevels levels, Socket<ILevelListener> listeners)
    {
        this.game = game;
        this.listeners = listeners;
        PlayInfo = new(game.MyDB);
        listeners.Add(new EndListener(UpdateStreak), LevelListenerOrder.WinStreak);
        listeners.Add(new EndListener(UpdateTriesAndKeys), LevelListenerOrder.Tries);
        listeners.Add(PlayInfo, LevelListenerOrder.Hub);
        listeners.Add(new EndListener(RaiseSignals), LevelListenerOrder.Hub);
        levels.Entered += Follow;
        levels.Ended += End;
    }

    public void DropDestroyedCallbacks(DropItemType drop) => Report(listener => listener.DropDestroyed(drop));

    public void BoosterUsedCallbacks(Match3BoosterType booster)
    {
        isUseBoosterInThisLevel = true;
        Report(listener => listener.BoosterUsed(booster));
    }

    public void SwapCallback(SwapType swap) => Report(listener => listener.SwapMade(swap));

    public void SingleBoosterUseCall(DropItemType type) => Report(listener => listener.PowerUpFired(type));

    public void MultiColorBoosterUsed(SwapType swap, int squares) => Report(listener => listener.MultiColorBoosterUsed(swap, squares));

    /// <summary>Reports the start of a level. Progress from the previous level is lost if it wasn't collected.</summary>
    public void ResetLevelWinDependentEventProgress(int level)
    {
        isCounting = true;
        isUseBoosterInThisLevel = false;
        ReportInOneWrite(listener => listener.LevelStarted(level));
    }

    public void GameWonCallback(int level, int movesLeft = 0) => ReportEnd(level, LevelResultType.Win, movesLeft);

    /// <summary>Reports a lost level. Leaving a level counts as a loss.</summary>
    public void GameLossCallback(int level, LevelResultType result = LevelResultType.Lose, int movesLeft = 0)
    {
        isCounting = false;
        ReportEnd(level, result, movesLeft);
    }

    /// <summary>
    /// Counts a level as left if the game was closed during it. Otherwise players could keep a streak by closing the game. Call this only
    /// when no level is being played.
    /// </summary>
    public void EndAbandonedLevel() => game.SPrefs.InOneWrite(() =>
    {
        var level = game.SPrefs.GetInt(UnderWayKey);
        if (level <= 0) return;
        game.SPrefs.DeleteKey(UnderWayKey);
        GameLossCallback(level, LevelResultType.Quit);
    });

    private void Follow(MyCandyLevelMaster play, int level)
    {
        game.SPrefs.SetInt(UnderWayKey, level);
        game.MyDB.IsSeasonPassKeyCollectedFromLevel = false;
        game.MyDB.LatestSelectedLevel = level;
        ResetLevelWinDependentEventProgress(level);

        foreach (var square in play.Level.Board.GetAllSquares)
            if (square.Drop is { Kind.IsPowerBoost: true } drop) Created(drop.Type);

        var events = play.Level.Events;
        events.BoardItemDestroyed += DropDestroyedCallbacks;
        events.BoosterUsed += BoosterUsedCallbacks;
        events.PowerUpCreated += Created;
        events.PowerUpUsed += Used;
        events.MultiColorBoosterUsed += (partner, squares) =>
            MultiColorBoosterUsed(PowerUpUse.SwapTypeOf(DropItemType.MultiColorBooster, partner), squares);

        // The step Won comes after the fireworks.
        play.State.StepChanged += step =>
        {
            if (step == PlayStep.Won) EndFireworks();
        };
        // The play may end before its fireworks do.
        play.Level.Life.AtEnd(EndFireworks);
        game.SPrefs.AfterWrite(game.GameDelegates.RaiseOnLevelStart);

        void EndFireworks()
        {
            var isFirstCallAfterWin = isCounting && play.State.Reward is not null;
            isCounting = false;
            if (isFirstCallAfterWin) ReportInOneWrite(listener => listener.FireworksEnded());
        }
    }

    private void Created(DropItemType type) => Report(listener => listener.PowerUpCreated(type));

    private void Used(PowerUpUse use)
    {
        // A special sweet that goes off also counts as destroyed, except a single rocket, which flies away.
        var isSingleRocket = !use.IsCombo && use.Type is DropItemType.RocketHorizontal or DropItemType.RocketVertical;
        if (!isSingleRocket) DropDestroyedCallbacks(use.Type);
        if (use.IsCombo) DropDestroyedCallbacks(use.Partner);
        else SingleBoosterUseCall(use.Type);
        if (use.SwapType != SwapType.Candy_Candy) SwapCallback(use.SwapType);
    }

    private void End(Match3LevelResultData result)
    {
        game.SPrefs.DeleteKey(UnderWayKey);
        if (result.LevelResult == LevelResultType.Win) GameWonCallback(result.ResultLevel, result.MovesRemaining);
        else if (result.LevelResult != LevelResultType.None)
            GameLossCallback(result.ResultLevel, result.LevelResult, result.MovesRemaining);
        else
        {
            isCounting = false;
            ReportInOneWrite(listener => listener.LevelVoided());
        }
    }

    private void ReportEnd(int level, LevelResultType result, int movesLeft)
    {
        var outcome = new LevelOutcome(level, result, movesLeft, IsFirstTry: TotalTryToCompleteLevel == 0, isUseBoosterInThisLevel);
        ReportInOneWrite(listener => listener.LevelEnded(outcome));
    }

    private void UpdateStreak(LevelOutcome outcome)
    {
        if (outcome.IsWon && CurrentWinStreak >= 1) game.GameDelegates.Raise_OnCompleteLevelWithoutFail();
        game.MyDB.SETDATA(DBKeys.CurrentWinStreak, outcome.IsWon ? CurrentWinStreak + 1 : 0);
    }

    private void UpdateTriesAndKeys(LevelOutcome outcome)
    {
        var db = game.MyDB;
        if (outcome is { IsWon: true, HasUsedBooster: true }) game.GameDelegates.Raise_OnCompleteLevelUsingBooster();
        db.SETDATA(DBKeys.TotalTryToCompleteLevel, outcome.IsWon ? 0 : TotalTryToCompleteLevel + 1);
        if (outcome.IsWon) db.SETDATA(DBKeys.SeasonPassCollectedKeyCount, db.GetIntData(DBKeys.SeasonPassCollectedKeyCount) + 1);
    }

    private void RaiseSignals(LevelOutcome outcome)
    {
        var hub = game.Vexo_GameDelegates;
        if (outcome.IsWon) game.GameDelegates.RaiseOnLevelWin();
        else if (outcome.Result == LevelResultType.Quit) hub.RaiseOnLevelQuit();
        else hub.RaiseOnLevelLose();
        game.SPrefs.AfterWrite(hub.RaiseOnLevelEnd);
    }

    private void Report(Action<ILevelListener> call)
    {
        if (isCounting) CallAll(call);
    }

    // All listeners share one write. Each also has a write of its own inside it, which is undone if the listener throws.
    private void ReportInOneWrite(Action<ILevelListener> call) =>
        game.SPrefs.InOneWrite(() => CallAll(listener => game.SPrefs.InOneWrite(() => call(listener))));

    private void CallAll(Action<ILevelListener> call)
    {
        foreach (var listener in listeners.All)
        {
            try
            {
                call(listener);
            }
            catch (Exception e)
            {
                game.Log.Error($"The level listener {listener.GetType().Name} failed", e);
            }
        }
    }

    private sealed class EndListener(Action<LevelOutcome> run) : ILevelListener
    {
        public void LevelEnded(LevelOutcome outcome) => run(outcome);
    }
}
