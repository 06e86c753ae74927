/*
 * Goes from the entry panel through its play button into the game view, presses the view's active
 * button, and checks that each cloche has its content.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.MiniGames;

public sealed class SecretBoxEntryScene : SecretBoxSceneBase
{
    protected override void Build()
    {
        var entry = Ui.Open(new Vexo_SecretBoxPlayPanel(Ui, Box, Feature.Shown!));
        Step("enter", () => Click(entry.PlayButton));
        Step("play", () => Click(((Vexo_SecretBoxView)Ui.Panels[^1]).currentActiveBtn!));
        LetTimePass("the steps roll past");
        Expect("the cloches are filled", () => Box.Current!.randomizedWithFixData.Count == SecretBoxData.Cloches);
    }
}
