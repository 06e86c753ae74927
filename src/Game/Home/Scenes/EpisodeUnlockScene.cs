namespace Dornapel.Game.Home;

public sealed class EpisodeUnlockScene : EpisodesScene
{
    protected override void Build()
    {
        ShowEpisodes(hasSeenIt: false);
        Soon(() => Episodes.ListItemRect.Offset = 0);

        Expect("the animation is shown only once", () => Game.SPrefs.GetInt("CharacterEpisodeSeen") == 2);
    }
}
