/*
 * Opens the choice of looks for a finished task and checks that a click on a look only previews
 * it, while the Done button stores it. The save system is asked for the stored look, the
 * decoration object for the shown one.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Home;

public sealed class ChoiceScene : RoomScene
{
    protected override void Build()
    {
        const int fountainTask = 14;
        var area = new AreaId(CharType.Character, 3);
        var page = ShowRoom(area, done: fountainTask);
        var room = page.CurrentAreaDecorationObjectsManager!;
        var fountain = room.GetDecorationObjectByTaskId(fountainTask)!;
        // Look 2 is stored first because the scene clicks look 1: only different numbers can tell
        // the preview from the stored choice.
        Rooms.Areas.Save.SetSelectedChoice(area, fountainTask, choice: 2);
        room.CharacterDecorationObject.IsVisible = false;
        fountain.Task.SetCameraPosition(page.Camera);
        var choice = Ui.Open(new TaskChoiceSelectionUI(
            Ui, Rooms.Areas.Save, room.Content, fountain, mayClose: true, onChoiceConfirmed: _ => { }));

        LetTimePass("the looks to choose from appear");
        Step("try the chocolate", () => Click(choice.ChoiceItems[1]));
        Expect("the look is shown, but not stored yet", () =>
            fountain.GetActiveChoiceIndex == 1 && Rooms.Areas.Save.GetSelectedChoice(area, fountainTask) == 2);
        Step("confirm the look", () => Click(choice.DoneButton));
        Expect("the look is stored", () => Rooms.Areas.Save.GetSelectedChoice(area, fountainTask) == 1);
    }
}
