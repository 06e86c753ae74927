using Dornapel.Game.UI;

namespace Dornapel.Game.App.Scenes;

public sealed class TrackingScene : UiScene
{
    protected override void Build()
    {
        Ui.Open(new TrackingRequester(Ui));

        LetTimePass("do nothing");
        Expect("it has left", () => Ui.Panels.Count == 0);
    }
}
