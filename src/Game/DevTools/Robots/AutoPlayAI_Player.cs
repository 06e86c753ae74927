using Dornapel.Game.Engine;
using Dornapel.Game.Play;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Time;

namespace Dornapel.Game.DevTools.Robots;

/// <summary>What all robots have in common: they make one turn after another until the level is over.</summary>
public abstract class AutoPlayAI_Player(MyCandyLevelMaster play, Dice dice) : IAutoPlayAI_Player
{
    /// <summary>Between two forced reshuffles.</summary>
    private const double ShuffleInterval = 10;

    /// <summary>Between two looks at a board that still moves, in seconds.</summary>
    public double Wait1 { get; init; } = 1;

    /// <summary>The long wait.</summary>
    public double Wait2 { get; init; } = 2;

    /// <summary>The chance, out of a hundred, to set off a special sweet near the goals before thinking of anything else.</summary>
    public int LastBestMovePriority { get; init; } = 1000;

    /// <summary>Turns without a move that are borne before the board is reshuffled.</summary>
    public int MaxShufflePoint { get; init; } = 40;

    public bool IsRunning => playCoroutine is { IsRunning: true };

    protected Match3AIUtilityTools Tools { get; } = new(play, dice);

    protected Level Level => play.Level;

    protected Dice Dice => dice;

    /// <summary>After each turn.</summary>
    protected virtual double Pause => Wait1;

    /// <summary>From the end of the level to the robot's own end.</summary>
    protected virtual double Farewell => Wait2;

    protected virtual bool WaitsForRest => true;

    /// <summary>It tells when one move is left, if somebody asks for that.</summary>
    protected virtual bool LeavesLastMove => false;

    /// <summary>What it waits for before its first turn.</summary>
    protected virtual IEnumerable<Wait> Opening => [Rest()];

    /// <summary>Turns that came to nothing.</summary>
    protected int ShuffleCounter { get; set; }

    private Routine? playCoroutine;
    private double LastTime;

    public void StartAutoPlayAIAgentModule(Action onComplete, Action? onAboutToFail = null)
    {
        TerminateAutoPlayAIModule();
        playCoroutine = Level.Clock.Run(Play(onComplete, onAboutToFail), Level.Life);
    }

    public void TerminateAutoPlayAIModule() => playCoroutine?.Stop();

    protected abstract void PerformMove();

    protected bool TryLastMoves(bool ignoreLevel = false) =>
        LastBestMovePriority > dice.Next() * 100
            && Tools.IsPerformLastMovesAutoPlayAction(Level.Search.CheckAllPowerUpHints(), ignoreLevel);

    /// <summary>Counts the turns that came to nothing. After too many of them in a row the board is reshuffled.</summary>
    protected void Count(bool hasMoved, bool isStuck)
    {
        ShuffleCounter = hasMoved ? 0 : ShuffleCounter + 1;
        if (isStuck && ShuffleCounter > MaxShufflePoint) ForceShuffle();
    }

    /// <returns>False when the last one was too short a while ago.</returns>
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
        foreach (var wait in CanPlay ? Opening : []) yield return wait;
        while (CanPlay)
        {
            Tools.CalculateSquarePositionFeatures();
            // While a lesson lasts it refuses every other move, and a forced reshuffle would spoil its board.
            if (play.Lesson.IsWorthWaiting) play.Lesson.MockUserInput();
            if (!play.Lesson.IsWorthWaiting && CanPlay) PerformMove();
            yield return Wait.Seconds(Pause);
            if (WaitsForRest && CanPlay) yield return Rest();
            if (!LeavesLastMove || play.Moves.GetRemainingMoves != 1 || onAboutToFail is null) continue;
            onAboutToFail();
            break;
        }
        yield return Wait.Seconds(Farewell);
        ShuffleCounter = 0;
        onComplete();
    }
}
