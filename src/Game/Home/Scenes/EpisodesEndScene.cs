namespace Dornapel.Game.Home;

public sealed class EpisodesEndScene : EpisodesScene
{
    protected override void Build()
    {
        ShowEpisodes();
        Soon(() => Episodes.ListItemRect.Offset = Episodes.ListItemRect.End);

        Step("press the locked one", () => Click(Episodes.MansionEpisodeAbouts.Last().Action));
        Expect("the room stays", () => Rooms.Areas.AreaManager.Active?.Id.Number == 2);
    }
}
