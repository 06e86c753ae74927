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

    /// <summary>From the end of the level to the robot's own end.</summary>
    public double Wait2 { get; init; } = 2;

    /// <summary>The chance, out of a hundred, to set off a special sweet near the goals before thinking of anything else.</summary>
    public int LastBestMovePriority { get; init; } = 1000;

    /// <summary>Turns without a move that are borne before the board is reshuffled.</summary>
    public int MaxShufflePoint { get; init; } = 40;

    public bool IsRunning => playing is { IsRunning: true };

    protected Match3AIUtilityTools Tools { get; } = new(play, dice);

    protected Level Level => play.Level;

    protected Dice Dice => dice;

    /// <summary>After each turn.</summary>
    protected virtual double Pause => Wait1;

    protected virtual bool WaitsForRest => true;

    private Routine? playing;
    private int emptyTurns;
    private double nextShuffle;

    public void StartAutoPlayAIAgentModule(Action onComplete, Action? onAboutToFail = null)
    {
        TerminateAutoPlayAIModule();
        emptyTurns = 0;
        playing = Level.Clock.Run(Play(onComplete, onAboutToFail), Level.Life);
    }

    public void TerminateAutoPlayAIModule() => playing?.Stop();

    protected abstract void PerformMove();

    protected bool TryLastMoves(bool ignoreLevel = false) =>
        LastBestMovePriority > dice.Next() * 100 && Tools.IsPerformLastMovesAutoPlayAction(Level.Search.CheckAllPowerUpHints(), ignoreLevel);

    /// <summary>Counts the turns that came to nothing. After too many of them in a row the board is reshuffled.</summary>
    protected void Count(bool hasMoved, bool isStuck)
    {
        emptyTurns = hasMoved ? 0 : emptyTurns + 1;
        if (!isStuck || emptyTurns <= MaxShufflePoint || Level.Clock.Now < nextShuffle) return;
        nextShuffle = Level.Clock.Now + ShuffleInterval;
        emptyTurns = 0;
        Level.Shuffle.ShuffleItem(force: true);
    }

    private IEnumerable<Wait> Play(Action onComplete, Action? onAboutToFail)
    {
        while (true)
        {
            if (WaitsForRest) yield return Wait.Until(() => Level.IsAtRest && Level.State != BoardStateEnum.Lock, every: Wait1);
            if (play.Moves.Left <= 0 || Level.State is BoardStateEnum.Complete or BoardStateEnum.Fail) break;
            if (play.Moves.Left == 1 && onAboutToFail is not null)
            {
                onAboutToFail();
                break;
            }
            Tools.CalculateSquarePositionFeatures();
            PerformMove();
            yield return Wait.Seconds(Pause);
        }
        yield return Wait.Seconds(Wait2);
        onComplete();
    }
}
