namespace Dornapel.Game.Home;

public sealed class EpisodeUnlockScene : EpisodesScene
{
    protected override void Build()
    {
        ShowEpisodes(hasSeenIt: false);
        Begin(() => Episodes.ListItemRect.Offset = 0);

        Expect("it is shown only this once", () => Game.SPrefs.GetInt("CharacterEpisodeSeen") == 2);
    }
}
