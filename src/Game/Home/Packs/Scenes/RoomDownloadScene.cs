/*
 * Checks that the download panel opens while the current room's pack is missing.
 */
namespace Dornapel.Game.Home;

public sealed class RoomDownloadScene : EpisodesDownloadScene
{
    protected override void Build()
    {
        PlugPacks().OpenBackGroundDownloadPopUp();

        Expect("the room is offered", () => Ui.Panels.OfType<BackGroundDownloadPopup>().Any());
    }
}
