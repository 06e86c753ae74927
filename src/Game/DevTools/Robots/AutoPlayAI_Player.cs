using Dornapel.Game.Engine;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>The base of all robots. It makes one turn after another until the level is over.</summary>
public abstract class AutoPlayAI_Player(MyCandyLevelMaster play, Dice dice) : IAutoPlayAI_Player
{
    /// <summary>The shortest time between two forced reshuffles, in seconds.</summary>
    private const double ShuffleInterval = 10;

    /// <summary>The seconds between two checks of a board that still moves.</summary>
    public double Wait1 { get; init; } = 1;

    /// <summary>The longer pause in seconds, such as the one after the end of the level.</summary>
    public double Wait2 { get; init; } = 2;

    /// <summary>
    /// The chance, in per cent, to set off a special sweet near the goals before considering other moves. From 100 on, it is certain.
    /// </summary>
    public int LastBestMovePriority { get; init; } = 1000;

    /// <summary>The number of turns without a move after which the board is reshuffled.</summary>
    public int MaxShufflePoint { get; init; } = 40;

    public bool IsRunning => playCoroutine is { IsRunning: true };

    protected Match3AIUtilityTools Tools { get; } = new(play, dice);

    protected Level Level => play.Level;

    protected Dice Dice => dice;

    /// <summary>The pause after each turn, in seconds.</summary>
    protected virtual double Pause => Wait1;

    /// <summary>The seconds between the end of the level and the robot's own end.</summary>
    protected virtual double EndPause => Wait2;

    protected virtual bool WaitsForRest => true;

    /// <summary>Whether the robot stops when one move is left, if the caller has a callback for that.</summary>
    protected virtual bool LeavesLastMove => false;

    /// <summary>The waits before the first turn.</summary>
    protected virtual IEnumerable<Wait> FirstWaits => [Rest()];

    /// <summary>The number of turns without a move since the last move or reshuffle.</summary>
    protected int ShuffleCounter { get; set; }

    private Routine? playCoroutine;

    /// <summary>The time from which the next forced reshuffle is allowed.</summary>
    private double LastTime;

    public void StartAutoPlayAIAgentModule(Action onComplete, Action? onAboutToFail = null)
    {
        TerminateAutoPlayAIModule();
        playCoroutine = Level.Clock.Run(Play(onComplete, onAboutToFail), Level.Life);
    }

    public void TerminateAutoPlayAIModule() => playCoroutine?.Stop();

    protected abstract void PerformMove();

    /// <summary>Sets off a special sweet near the goals, if <see cref="LastBestMovePriority"/> allows it and few moves are left.</summary>
    /// <param name="ignoreMovesLeft">Whether to do so even if many moves are left.</param>
    protected bool TrySpecialNearGoals(bool ignoreMovesLeft = false) =>
        LastBestMovePriority > dice.Next() * 100
            && Tools.IsPerformLastMovesAutoPlayAction(Level.Search.CheckAllPowerUpHints(), ignoreMovesLeft);

    /// <summary>Counts the turns without a move. After too many in a row, reshuffles the board if the robot is stuck.</summary>
    protected void CountTurn(bool hasMoved, bool isStuck)
    {
        ShuffleCounter = hasMoved ? 0 : ShuffleCounter + 1;
        if (isStuck && ShuffleCounter > MaxShufflePoint) ForceShuffle();
    }

    /// <returns>False if the last reshuffle is too recent.</returns>
    protected bool ForceShuffle()
    {
        if (Level.Clock.Now < LastTime) return false;
        LastTime = Level.Clock.Now + ShuffleInterval;
        ShuffleCounter = 0;
        Level.Shuffle.ShuffleItem(force: true);
        return true;
    }

    protected Wait Rest() => Wait.Until(() => Level.IsAtRest && Level.State != BoardStateEnum.Lock, every: Wait1);

    private bool CanPlay => play.Moves.GetRemainingMoves > 0 && !Level.IsOver;

    private IEnumerable<Wait> Play(Action onComplete, Action? onAboutToFail)
    {
        foreach (var wait in CanPlay ? FirstWaits : []) yield return wait;
        while (CanPlay)
        {
            Tools.CalculateSquarePositionFeatures();
            // A running lesson refuses all other moves, and a forced reshuffle would spoil its board.
            if (play.Lesson.IsWorthWaiting) play.Lesson.MockUserInput();
            if (!play.Lesson.IsWorthWaiting && CanPlay) PerformMove();
            yield return Wait.Seconds(Pause);
            if (WaitsForRest && CanPlay) yield return Rest();
            if (LeavesLastMove && onAboutToFail is not null && play.Moves.GetRemainingMoves == 1)
            {
                onAboutToFail();
                break;
            }
        }
        yield return Wait.Seconds(EndPause);
        ShuffleCounter = 0;
        onComplete();
    }
}
