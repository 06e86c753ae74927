namespace Dornapel.Game.Home;

/// <summary>The current room is a pack, and nobody publishes it.</summary>
public class EpisodesDownloadScene : EpisodesScene
{
    protected override GameOptions Told(GameOptions usual) =>
        usual with { ReadData = name => name == "settings.json" ? """{ "characterLocalAreaCount": 1 }""" : usual.ReadData(name) };

    protected override void Build()
    {
        PlugPacks();
        ShowEpisodes();

        Step("ask for the room", () => Click(Episodes.MansionEpisodeAbouts.ElementAt(1).Action));
        Expect("it can be asked for again", () => Rooms.Downloads is { Running: null });
    }

    protected AutoDownloadHandler PlugPacks()
    {
        Reach(new(CharType.Character, 2), done: 0);
        return App.Plug(new PacksFeature()).Handler!;
    }
}
