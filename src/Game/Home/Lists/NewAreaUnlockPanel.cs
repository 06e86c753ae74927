using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Home;

/// <summary>Announces a room with its name and its picture.</summary>
public sealed class NewAreaUnlockPanel : Dialog
{
    public Button UnlockAreaBtn { get; }

    public NewAreaUnlockPanel(Ui ui, AreaContent content, Action enter) : base(ui, ui.Texts["Rooms/Unlocked"])
    {
        // Without a record, the picture shows the room before any task is done.
        var innerImage = new AreaPicture(ui, content, new(740, 480), record: null) { Corner = 36 };
        var areaNameText = ui.Text(Texts.NameOf(content.Layout.Name), TypeSize.Large);
        UnlockAreaBtn = ui.MainButton(Texts["Rooms/Enter"], () =>
        {
            Close();
            enter();
        });
        Content.Put(innerImage, areaNameText, UnlockAreaBtn);
    }

    protected override void Opened() => Stage.Sound("UiGoalComplete");
}
