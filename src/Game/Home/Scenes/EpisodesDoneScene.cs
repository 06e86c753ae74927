namespace Dornapel.Game.Home;

/// <summary>The player has finished all of the baker's rooms, but none of the pet's.</summary>
public sealed class EpisodesDoneScene : EpisodesScene
{
    protected override void Build()
    {
        ShowEpisodes(room: 3);
        Soon(() =>
        {
            Rooms.Areas.Save.SetCurrentArea(4);
            Episodes.TaskButtonClick();
        });

        Step("press the card at the end", () => Click(Episodes.OthersButton!));
        Expect("the pet's rooms are listed", () => Episodes.Mode == CharType.Pet);
    }
}
