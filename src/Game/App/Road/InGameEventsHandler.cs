using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Keeps the player's streak and tries, and tells the listeners what happens in a level. So the board knows no event.</summary>
public sealed class InGameEventsHandler
{
    /// <summary>The number of the level that has begun and has no result yet.</summary>
    private const string UnderWayKey = "LevelUnderWay";

    public Vexo_LevelPlayInfoData PlayInfo { get; }

    public int CurrentWinStreak => game.MyDB.GetIntData(DBKeys.CurrentWinStreak);

    /// <summary>Levels lost or left since the last win.</summary>
    public int TotalTryToCompleteLevel => game.MyDB.GetIntData(DBKeys.TotalTryToCompleteLevel);

    private readonly GameRoot game;
    private readonly Socket<ILevelListener> listeners;
    private bool isUseBoosterInThisLevel;

    /// <summary>From a level's start until it is lost, or its fireworks are over.</summary>
    private bool isCounting;

    public InGameEventsHandler(GameRoot game, PlayerLevels levels, Socket<ILevelListener> listeners)
    {
        this.game = game;
        this.listeners = listeners;
        PlayInfo = new(game.MyDB);
        listeners.Add(new Step(KeepStreak), LevelListenerOrder.WinStreak);
        listeners.Add(new Step(KeepTries), LevelListenerOrder.Tries);
        listeners.Add(PlayInfo, LevelListenerOrder.Hub);
        listeners.Add(new Step(TellHubs), LevelListenerOrder.Hub);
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

    /// <summary>A level begins: what was not collected of the last one is gone.</summary>
    public void ResetLevelWinDependentEventProgress(int level)
    {
        isCounting = true;
        isUseBoosterInThisLevel = false;
        Book(listener => listener.LevelStarted(level));
    }

    public void GameWonCallback(int level, int movesLeft = 0) => Announce(level, LevelResultType.Win, movesLeft);

    /// <summary>To leave in the middle counts like a loss.</summary>
    public void GameLossCallback(int level, LevelResultType how = LevelResultType.Lose, int movesLeft = 0)
    {
        isCounting = false;
        Announce(level, how, movesLeft);
    }

    /// <summary>
    /// A level in which the game was closed counts as left, or closing it would save every streak. Call it when no level is under way.
    /// </summary>
    public void EndAbandonedLevel() => game.SPrefs.InOneWrite(() =>
    {
        if (game.SPrefs.GetInt(UnderWayKey) is not (> 0 and var level)) return;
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
        play.State.StepChanged += step =>
        {
            if (step == PlayStep.Won) Settle();
        };
        play.Level.Life.AtEnd(Settle);
        game.SPrefs.AfterWrite(game.GameDelegates.RaiseOnLevelStart);

        void Settle()
        {
            var isDue = isCounting && play.State.Reward is not null;
            isCounting = false;
            if (isDue) Book(listener => listener.FireworksEnded());
        }
    }

    private void Created(DropItemType type) => Report(listener => listener.PowerUpCreated(type));

    private void Used(PowerUpUse use)
    {
        // What goes off is destroyed, too. Only a rocket on its own just flies away.
        if (use is not { IsCombo: false, Type: DropItemType.RocketHorizontal or DropItemType.RocketVertical })
            DropDestroyedCallbacks(use.Type);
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
            Book(listener => listener.LevelVoided());
        }
    }

    private void Announce(int level, LevelResultType result, int movesLeft)
    {
        var outcome = new LevelOutcome(level, result, movesLeft, TotalTryToCompleteLevel == 0, isUseBoosterInThisLevel);
        Book(listener => listener.LevelEnded(outcome));
    }

    private void KeepStreak(LevelOutcome outcome)
    {
        if (outcome.IsWon && CurrentWinStreak >= 1) game.GameDelegates.Raise_OnCompleteLevelWithoutFail();
        game.MyDB.SETDATA(DBKeys.CurrentWinStreak, outcome.IsWon ? CurrentWinStreak + 1 : 0);
    }

    private void KeepTries(LevelOutcome outcome)
    {
        var db = game.MyDB;
        if (outcome is { IsWon: true, HasUsedBooster: true }) game.GameDelegates.Raise_OnCompleteLevelUsingBooster();
        db.SETDATA(DBKeys.TotalTryToCompleteLevel, outcome.IsWon ? 0 : TotalTryToCompleteLevel + 1);
        if (outcome.IsWon) db.SETDATA(DBKeys.SeasonPassCollectedKeyCount, db.GetIntData(DBKeys.SeasonPassCollectedKeyCount) + 1);
    }

    private void TellHubs(LevelOutcome outcome)
    {
        var hub = game.Vexo_GameDelegates;
        if (outcome.IsWon) game.GameDelegates.RaiseOnLevelWin();
        else if (outcome.Result == LevelResultType.Quit) hub.RaiseOnLevelQuit();
        else hub.RaiseOnLevelLose();
        game.SPrefs.AfterWrite(hub.RaiseOnLevelEnd);
    }

    private void Report(Action<ILevelListener> tell)
    {
        if (isCounting) TellAll(tell);
    }

    // One write for all, and one inside it for each: what a failing listener has half stored is taken back.
    private void Book(Action<ILevelListener> tell) =>
        game.SPrefs.InOneWrite(() => TellAll(listener => game.SPrefs.InOneWrite(() => tell(listener))));

    private void TellAll(Action<ILevelListener> tell)
    {
        foreach (var listener in listeners.All)
        {
            try
            {
                tell(listener);
            }
            catch (Exception e)
            {
                game.Log.Error($"The level listener {listener.GetType().Name} failed", e);
            }
        }
    }

    private sealed class Step(Action<LevelOutcome> run) : ILevelListener
    {
        public void LevelEnded(LevelOutcome outcome) => run(outcome);
    }
}
