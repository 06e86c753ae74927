namespace Dornapel.Game.Events.Competitive;

/// <summary>The two leaderboards with five players.</summary>
public enum EventType
{
    SpringSession = 0,
    BlastFever = 1,
}
