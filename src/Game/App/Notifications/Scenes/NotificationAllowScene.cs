/*
 * Opens the reminder question with the reward from the figures, agrees, and expects a closed panel
 * that remembers the yes.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class NotificationAllowScene : ShellScene
{
    protected override void Build()
    {
        var popup = Ui.Open(new NotificationAllowPopup(Ui, Game.Figures.Read<NotificationsData>()!.Reward));

        Step("allow them", () => Press("Yes, please"));
        Expect("the answer is yes", () => popup is { IsTurnedOn: true, IsOpen: false });
    }
}
