namespace Dornapel.Game.Editor;

/// <summary>The layers that are shown together with the chosen one.</summary>
public enum LayerVisibility
{
    All,
    Below,
    OnlyThisLayer,
}
