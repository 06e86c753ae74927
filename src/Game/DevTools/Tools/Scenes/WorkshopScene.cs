using Dornapel.Game.UI;

namespace Dornapel.Game.DevTools;

public sealed class WorkshopScene : UiScene
{
    protected override void Build() => Ui.Open(new Workshop(Ui));
}
