namespace Dornapel.Game.DevTools.Robots;

/// <summary>The way in which a robot plays.</summary>
public enum AIAgentKind
{
    /// <summary>Makes the first move that it sees, like a beginner.</summary>
    Simple,

    /// <summary>Prefers combinations, and keeps special sweets for them.</summary>
    SemiProfessional,

    /// <summary>Rates every move by how much it helps the goals.</summary>
    Professional,

    /// <summary>Plays like the simple robot, but never waits for the board to rest.</summary>
    Aggressive,
}
