/*
 * Presses OK in the dialog that may sign the other device out, then checks that the other variant
 * has no cross.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.App.Scenes;

public sealed class MultipleSessionScene : ShellScene
{
    /// <summary>
    /// Counts the calls instead of noting one, so a repeated callback fails the check too.
    /// </summary>
    private int agreed;

    protected override void Build()
    {
        Ui.Open(new MultipleSessionPopupUI(Ui, () => agreed++, isLogoutAllowed: true));

        Step("press OK", () => Press("OK"));
        Expect("it has called back", () => agreed == 1);
        Step("open the panel that can't be declined", () => Ui.Open(new MultipleSessionPopupUI(Ui, null, isLogoutAllowed: false)));
        Expect("it has no cross", () => Ui.Panels is [MultipleSessionPopupUI { Cross: null }]);
    }
}
