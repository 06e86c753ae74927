/*
 * Goes through both deletion panels, keeps the game at the second and checks that no save is
 * waiting.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App.Scenes;

public sealed class DeleteDataScene : ShellScene
{
    protected override void Build()
    {
        Ui.Open(new DataDeletePopup(App, App.Plug(new AccountFeature()).Signin));

        Step("go on", () => Click(DeleteButton()));
        Expect("it asks once more", () => Ui.Panels is [DataDeleteConfirmPanel]);
        Step("keep it", () => Press("Keep my game"));
        Expect("the panels are closed, and no new save waits", () => Ui.Panels is [] && !Game.CloudSave.Swap.IsReady);

        // DataDeletePopup adds its delete button last, whether or not a community button comes
        // before it.
        TextButton DeleteButton() => Ui.Panels[^1].Tree().OfType<TextButton>().Last();
    }
}
