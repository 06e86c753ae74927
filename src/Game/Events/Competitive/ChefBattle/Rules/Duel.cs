namespace Dornapel.Game.Events.Competitive;

/// <summary>A duel at one moment.</summary>
public sealed record Duel(IBotData Player, IBotData Opponent, DateTime EndsAt, bool IsStartTimerOver)
{
    public int CurrentScore => Player.Gain;

    public int OppponentScore => Opponent.Gain;

    /// <summary>Equal points lose.</summary>
    public bool IsWin => IsStartTimerOver && CurrentScore > OppponentScore;

    public EventState State => !IsStartTimerOver ? EventState.Running : IsWin ? EventState.Win : EventState.Loss;
}
