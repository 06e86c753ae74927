/*
 * Opens the episodes page for a player whose newest unlocking is still unseen, and checks that
 * showing it records the room.
 */
namespace Dornapel.Game.Home;

public sealed class EpisodeUnlockScene : EpisodesScene
{
    protected override void Build()
    {
        const int room = 2;
        ShowEpisodes(hasSeenIt: false, room);
        Soon(() => Episodes.ListItemRect.Offset = 0);

        Expect("the room's unlocking is marked as seen", () => Game.SPrefs.GetInt("CharacterEpisodeSeen") == room);
    }
}
