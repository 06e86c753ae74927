namespace Dornapel.Game.Editor;

/// <summary>What the panel at the right shows.</summary>
public enum EditorTab
{
    Level,
    Limits,
    Chosen,
}
