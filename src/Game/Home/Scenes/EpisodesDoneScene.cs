namespace Dornapel.Game.Home;

/// <summary>The player has finished all of the baker's rooms, but none of the pet's.</summary>
public sealed class EpisodesDoneScene : EpisodesScene
{
    protected override void Build()
    {
        const int lastRoom = 3;
        ShowEpisodes(room: lastRoom);
        // The player finishes the last room and opens the page again.
        Soon(() =>
        {
            Rooms.Areas.Save.SetCurrentArea(lastRoom + 1);
            Episodes.TaskButtonClick();
        });

        Step("press the card at the end", () => Click(Episodes.OthersButton!));
        Expect("the pet's rooms are listed", () => Episodes.Mode == CharType.Pet);
    }
}
