namespace Dornapel.Game.Events.Competitive;

/// <summary>How the player's duel stands.</summary>
public enum EventState
{
    NotActivate = 0,
    Running = 1,
    Win = 2,
    Loss = 3,
}
