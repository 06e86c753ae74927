namespace Dornapel.Game.Events.Competitive;

/// <summary>The state of a duel at one moment.</summary>
/// <param name="IsStartTimerOver">Whether the duel's time is up.</param>
public sealed record Duel(IBotData Player, IBotData Opponent, DateTime EndsAt, bool IsStartTimerOver)
{
    public int CurrentScore => Player.Gain;

    public int OppponentScore => Opponent.Gain;

    /// <summary>A draw counts as a loss.</summary>
    public bool IsWin => IsStartTimerOver && CurrentScore > OppponentScore;

    public EventState State => !IsStartTimerOver ? EventState.Running
        : IsWin ? EventState.Win
        : EventState.Loss;
}
