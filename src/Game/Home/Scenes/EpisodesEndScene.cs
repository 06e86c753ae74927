namespace Dornapel.Game.Home;

public sealed class EpisodesEndScene : EpisodesScene
{
    protected override void Build()
    {
        ShowEpisodes();
        Begin(() => Episodes.List.Offset = Episodes.List.End);

        Step("press the locked one", () => Click(Episodes.Cards.Last().Action));
        Expect("the room stays", () => Rooms.Areas.AreaManager.Active?.Id.Number == 2);
    }
}
