using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class TryAgainScene : UiScene
{
    protected override void Build() =>
        Add(new Row(Gap.Huge, new TryAgainViewController(Ui, false), new TryAgainViewController(Ui, true)), 540, 960);
}
