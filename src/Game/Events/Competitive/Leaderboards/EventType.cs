namespace Dornapel.Game.Events.Competitive;

/// <summary>Which of the two leaderboards of five.</summary>
public enum EventType
{
    SpringSession = 0,
    BlastFever = 1,
}
