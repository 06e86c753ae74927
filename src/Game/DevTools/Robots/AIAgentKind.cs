namespace Dornapel.Game.DevTools.Robots;

/// <summary>How a robot plays.</summary>
public enum AIAgentKind
{
    /// <summary>Takes what it sees first, like somebody who has just begun.</summary>
    Simple,

    /// <summary>Loves combinations, and keeps special sweets for them.</summary>
    SemiProfessional,

    /// <summary>Weighs every move by what it does for the goals.</summary>
    Professional,

    /// <summary>Like the simple one, but never waits for the board to rest.</summary>
    Aggressive,
}
