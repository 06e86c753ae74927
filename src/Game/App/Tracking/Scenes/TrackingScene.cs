/*
 * Opens the tracking panel and checks that it closes without a press.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.App.Scenes;

public sealed class TrackingScene : UiScene
{
    protected override void Build()
    {
        Ui.Open(new TrackingRequester(Ui));

        LetTimePass("do nothing");
        Expect("the panel has closed by itself", () => Ui.Panels.Count == 0);
    }
}
