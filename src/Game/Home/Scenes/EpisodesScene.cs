using Dornapel.Game.App;
using static Dornapel.Game.Home.MansionEpisodeAbout;

namespace Dornapel.Game.Home;

public class EpisodesScene : RoomScene
{
    protected EpisodesAvailableInGame Episodes => Rooms.EpisodesPage!;

    protected override void Build()
    {
        ShowEpisodes();
        Soon(() => Episodes.ListItemRect.Offset = 0);

        Expect("one room is finished, one is current, and one is locked", () =>
            Episodes.MansionEpisodeAbouts.Select(card => card.State)
                .SequenceEqual([ButtonState.Finished, ButtonState.Help, ButtonState.Locked]));
        Step("look at the pet's rooms", () => Click(Episodes.Switch[CharType.Pet]));
        Expect("only the pet's rooms are listed", () => Episodes.MansionEpisodeAbouts.All(card => card.Area.Mode == CharType.Pet));
        Step("decorate the first", () => Click(Episodes.MansionEpisodeAbouts.First().Action));
    }

    /// <summary>Opens the page for a player who has reached this room.</summary>
    /// <param name="hasSeenIt">Whether the page has already shown how this room was unlocked.</param>
    protected void ShowEpisodes(bool hasSeenIt = true, int room = 2)
    {
        Reach(new(CharType.Character, room), done: 2);
        if (hasSeenIt) Game.SPrefs.SetInt("CharacterEpisodeSeen", room);
        Ground.Add(new UICanvasController(App, App.Home.onTabChanged)).Tabs.OpenTabByButton(HomePage.Areas);
    }

    /// <summary>Runs an action a moment after the scene has started.</summary>
    protected void Soon(Action act) => Stage.Clocks.Real.After(0.1, act);
}
