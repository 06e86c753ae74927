namespace Dornapel.Game.Events.Competitive;

/// <summary>The two leaderboards with five players: Spring Masters and Bomb Dash.</summary>
public enum EventType
{
    SpringSession = 0,
    BlastFever = 1,
}
