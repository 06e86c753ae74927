using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>One of the <see cref="SidePanels"/>, with the object that shows it and the light on its tab.</summary>
public sealed record PanelDatas<T>(SidePanels Panel, T Controller, Node? GlowImg = null)
{
    public bool Is(SidePanels panel) => Panel == panel;
}
