namespace Dornapel.Game.Editor;

/// <summary>What a level is checked for.</summary>
public enum CheckKind
{
    Goals,
    Exits,
    Portals,
    Overlaps,
    Areas,

    /// <summary>All else that keeps a level from being read or played.</summary>
    Rules,
}
