/*
 * Opens the unlock panel over a pet's room without finished tasks, and checks that entering the
 * room through it opens the room's tasks.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class NewAreaScene : RoomScene
{
    protected override void Build()
    {
        var content = ShowRoom(new(CharType.Pet, 3), done: 0).CurrentAreaDecorationObjectsManager!.Content;
        var panel = Ui.Open(new NewAreaUnlockPanel(Ui, content, () => Rooms.ShowPanel()));

        LetTimePass("the panel opens");
        Step("enter the room", () => Click(panel.UnlockAreaBtn));
        Expect("its tasks are open", () => Ui.Panels is [DecorationUIHandler]);
    }
}
