namespace Dornapel.Game.Events.Competitive;

/// <summary>The state of the player's duel.</summary>
public enum EventState
{
    NotActivate = 0,
    Running = 1,
    Win = 2,
    Loss = 3,
}
