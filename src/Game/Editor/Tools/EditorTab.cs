namespace Dornapel.Game.Editor;

/// <summary>The tabs of the panel on the right.</summary>
public enum EditorTab
{
    Level,
    Limits,

    /// <summary>The chosen square, block or step of a lesson.</summary>
    Chosen,
}
