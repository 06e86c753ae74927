using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>Counts the player's moves, and decides whether the level is lost when they run out.</summary>
public sealed class Match3LimitsDataManager(Level level, Match3MyTargetItemManager goals, int moves) : IMoves
{
    /// <summary>How long added moves fly to the counter, in seconds. The board waits for them.</summary>
    public const double FlightTime = 1.3;

    private const int FewMoves = 5;

    public int GetRemainingMoves { get; private set; } = moves;

    public int GetInitialMoves { get; } = moves;

    public int GetMadeMoves { get; private set; }

    public int GetAddedMoves { get; private set; }

    /// <summary>Whether the player has made a move or used a booster.</summary>
    public bool AnyMoveUsed { get; private set; }

    /// <summary>The number of moves left at the moment of the win, before the fireworks use them up.</summary>
    public int MovesLeftAndLevelCompleted { get; internal set; }

    /// <summary>Whether few moves are left and the level is not won yet.</summary>
    public bool AreFewMovesLeft => GetRemainingMoves <= FewMoves && level.State != BoardStateEnum.Complete;

    /// <summary>Whether to warn when few moves are left. <see cref="AddMove"/> ends the warnings for this play.</summary>
    public bool ShowFiveMove { get; private set; } = true;

    public event Action? Changed;

    /// <summary>Moves are added. The list says how many moves each flying icon stands for. Raised before <see cref="Changed"/>.</summary>
    public event Action<IReadOnlyList<int>>? Adding;

    /// <summary>The added moves have reached the counter.</summary>
    public event Action? Landed;

    /// <summary>The player acts for the first time. From now on, the play counts as a try.</summary>
    public event Action? FirstMoveMade;

    /// <summary>No move is left, the board is at rest, and a goal is still open.</summary>
    public event Action? RanOut;

    private Routine? failCheck;

    /// <summary>Counts a move that the player has made.</summary>
    public void TriggerMove()
    {
        // Two swaps may both have started while one move was left.
        if (GetRemainingMoves > 0) GetRemainingMoves--;
        GetMadeMoves++;
        MakeFirstMoveActions();
        Changed?.Invoke();
        if (GetRemainingMoves == 0 && level.State != BoardStateEnum.Complete)
        {
            failCheck?.Stop();
            failCheck = level.Clock.Run(WaitForFail(), level.Life);
        }
        level.Mechanics.RegisterMove();
    }

    /// <summary>Boosters count as a first action, but cost no move.</summary>
    public void MakeFirstMoveActions()
    {
        if (AnyMoveUsed) return;
        AnyMoveUsed = true;
        FirstMoveMade?.Invoke();
    }

    /// <summary>Adds moves. A lost play continues with them; a won one stays won.</summary>
    /// <param name="canShowDivideAnimation">Whether the moves fly as up to three icons: for 1 move, 2 moves and the rest.</param>
    public void AddMove(int count, bool canShowDivideAnimation = false)
    {
        if (count > 0) ShowFiveMove = false;
        AddMoveWithAction(count, landed: null, canShowDivideAnimation);
    }

    /// <summary>Adds moves, and calls <paramref name="landed"/> when they have reached the counter.</summary>
    public void AddMoveWithAction(int count, Action? landed, bool canShowDivideAnimation = false)
    {
        if (count <= 0) return;
        var inputLock = level.LockUserInterActionActions("AddMove");
        GetRemainingMoves += count;
        GetAddedMoves += count;
        failCheck?.Stop();

        Adding?.Invoke(canShowDivideAnimation ? DivideMoves(count) : [count]);
        Changed?.Invoke();
        level.ContinueLevel();
        level.Hints.Reset();

        level.Clock.After(FlightTime, () =>
        {
            inputLock.Release();
            Landed?.Invoke();
            landed?.Invoke();
        }, level.Life);
    }

    /// <summary>For testers: sets the number of moves left.</summary>
    public void SetMoveLimit(int left)
    {
        GetRemainingMoves = left;
        Changed?.Invoke();
    }

    private static IReadOnlyList<int> DivideMoves(int count) => count switch
    {
        1 => [1],
        < 4 => [1, count - 1],
        _ => [1, 2, count - 3],
    };

    private IEnumerable<Wait> WaitForFail()
    {
        yield return Wait.Until(() => level.IsSettled, every: 0.25);
        yield return Wait.Seconds(0.15);
        goals.PushAllCommits();
        if (level.State == BoardStateEnum.Complete) yield break;
        if (goals.AreAllTargetsItemComplete) goals.DeclareAllMet();
        else RanOut?.Invoke();
    }
}
