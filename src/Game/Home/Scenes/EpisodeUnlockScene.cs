namespace Dornapel.Game.Home;

public sealed class EpisodeUnlockScene : EpisodesScene
{
    protected override void Build()
    {
        ShowEpisodes(hasSeenIt: false);
        Begin(() => Episodes.ListItemRect.Offset = 0);

        Expect("the animation is shown only once", () => Game.SPrefs.GetInt("CharacterEpisodeSeen") == 2);
    }
}
