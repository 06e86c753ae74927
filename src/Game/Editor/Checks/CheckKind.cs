namespace Dornapel.Game.Editor;

/// <summary>The subjects of the checks.</summary>
public enum CheckKind
{
    Goals,
    Exits,
    Portals,
    Overlaps,

    /// <summary>The parts of a board that are played one after another.</summary>
    Areas,

    /// <summary>Everything else that keeps a level from being read or played.</summary>
    Rules,
}
