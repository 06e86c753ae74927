using Dornapel.Game.UI;

namespace Dornapel.Game.DevTools;

/// <summary>Shows the panel with small experiments for developers.</summary>
public sealed class WorkshopScene : UiScene
{
    protected override void Build() => Ui.Open(new Workshop(Ui));
}
