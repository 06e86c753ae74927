/*
 * Lays out the offline, empty, locked and waiting views two to a line, then clicks the offline
 * view's button and checks that its callback has run exactly once.
 */
using Dornapel.Platform.Interface;

namespace Dornapel.Game.UI.Scenes;

public sealed class StatesScene : UiScene
{
    protected override void Build()
    {
        var tries = 0;
        var offline = StateView.Offline(Ui, () => tries++);
        StateView[] views =
        [
            offline,
            StateView.Empty(Ui, "No letters yet", "Gifts of your team will wait here."),
            StateView.Locked(Ui, level: 30, "Bake together with other players!"),
            StateView.Waiting(Ui),
        ];
        Add(new Fitted(new Row(Gap.Large, views) { MaxPerLine = 2 }, 1040, 1800), 540, 960);

        Step("try again", () => Click(offline.Button!));
        Expect("the button has called back", () => tries == 1);
    }
}
