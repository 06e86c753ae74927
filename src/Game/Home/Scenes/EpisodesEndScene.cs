/*
 * Scrolls the episodes page to its end and checks that pressing a locked room leaves the current
 * room unchanged.
 */
namespace Dornapel.Game.Home;

public sealed class EpisodesEndScene : EpisodesScene
{
    protected override void Build()
    {
        ShowEpisodes(room: 2);
        Soon(() => Episodes.ListItemRect.Offset = Episodes.ListItemRect.End);

        Step("press the last room, which is locked", () => Click(Episodes.MansionEpisodeAbouts.Last().Action));
        Expect("room 2 is still shown", () => Rooms.Areas.AreaManager.Active?.Id.Number == 2);
    }
}
