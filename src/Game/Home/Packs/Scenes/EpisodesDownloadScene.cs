/*
 * Tries to download the baker's room 2 and checks that the failure leaves no download running. The
 * changed settings let only room 1 come with the game, so room 2 needs a pack.
 */
namespace Dornapel.Game.Home;

/// <summary>The current room comes as a pack, but no server has it.</summary>
public class EpisodesDownloadScene : EpisodesScene
{
    protected override GameOptions ChangeOptions(GameOptions usual) =>
        usual with { ReadData = name => name == "settings.json" ? """{ "characterLocalAreaCount": 1 }""" : usual.ReadData(name) };

    protected override void Build()
    {
        PlugPacks();
        ShowEpisodes();

        Step("download room 2", () => Click(Episodes.MansionEpisodeAbouts.ElementAt(1).Action));
        Expect("the player can try again", () => Rooms.Downloads is { Running: null });
    }

    protected AutoDownloadHandler PlugPacks()
    {
        Reach(new(CharType.Character, 2), done: 0);
        // Handler isn't null here only if the rooms are already plugged in.
        return App.Plug(new PacksFeature()).Handler!;
    }
}
