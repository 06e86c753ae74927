/*
 * Opens a notice about a damaged save and checks that Escape closes it, which shows in the notice
 * having no parent.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.App.Scenes;

public sealed class NoticeScene : UiScene
{
    protected override void Build()
    {
        var notice = new Notice(Ui, "Your game", "Your saved game was damaged. You play on from its copy of 1 May 2026, 18:30.");
        Ui.Open(notice);

        Step("go back", () => Type(Key.Escape));
        Expect("the notice has closed", () => notice.Parent is null);
    }
}
