using Dornapel.Game.Engine;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Levels;

/// <summary>The player's moves, and the verdict when they run out.</summary>
public sealed class Match3LimitsDataManager(Level level, Match3MyTargetItemManager goals, int moves) : IMoves
{
    /// <summary>How long new moves are on their way to the counter. They can be used at once.</summary>
    public const double FlightTime = 1.3;

    private const int Few = 5;

    public int Left { get; private set; } = moves;

    public int Initial { get; } = moves;

    public int Made { get; private set; }

    public int Added { get; private set; }

    /// <summary>The end is near, and there is something to lose.</summary>
    public bool IsFew => Left <= Few && !goals.IsBonusLevel && level.State != BoardStateEnum.Complete;

    public event Action? Changed;

    /// <summary>Moves are added: how many each of their icons stands for. It comes before <see cref="Changed"/>.</summary>
    public event Action<IReadOnlyList<int>>? Adding;

    /// <summary>The player acts for the first time: from now on the play counts.</summary>
    public event Action? FirstMoveMade;

    /// <summary>No move is left, everything has landed, and a goal is still open.</summary>
    public event Action? RanOut;

    private bool hasActed;
    private Routine? verdict;

    public void TriggerMove()
    {
        Left--;
        Made++;
        MakeFirstMoveActions();
        Changed?.Invoke();
        if (Left == 0 && level.State != BoardStateEnum.Complete) verdict = level.Clock.Run(WaitForFail(), level.Life);
        level.Mechanics.RegisterMove();
    }

    /// <summary>Boosters used on the board count as acting, but cost no move.</summary>
    public void MakeFirstMoveActions()
    {
        if (hasActed) return;
        hasActed = true;
        FirstMoveMade?.Invoke();
    }

    /// <summary>Gives the player more moves. A lost play goes on with them; a won one stays won.</summary>
    /// <param name="canShowDivideAnimation">They fly as a 1, a 2 and the rest.</param>
    public void AddMove(int count, bool canShowDivideAnimation = false)
    {
        if (count <= 0) return;
        Left += count;
        Added += count;
        verdict?.Stop();
        Adding?.Invoke(!canShowDivideAnimation || count == 1 ? [count] : count < 4 ? [1, count - 1] : [1, 2, count - 3]);
        Changed?.Invoke();
        level.ContinueLevel();
        level.Hints.Reset();
    }

    /// <summary>The same, and something to do when they have landed.</summary>
    public void AddMoveWithAction(int count, Action landed, bool canShowDivideAnimation = false)
    {
        AddMove(count, canShowDivideAnimation);
        level.Clock.After(FlightTime, landed, level.Life);
    }

    /// <summary>For testers.</summary>
    public void SetMoveLimit(int left)
    {
        Left = left;
        Changed?.Invoke();
    }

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
