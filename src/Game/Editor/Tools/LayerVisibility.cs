namespace Dornapel.Game.Editor;

/// <summary>What is shown beside the chosen layer.</summary>
public enum LayerVisibility
{
    All,
    Below,
    OnlyThisLayer,
}
