using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams.Scenes;

namespace Dornapel.Game.Events.Season;

public sealed class SeasonPassLeaderboardScene : PeopleScene
{
    protected override void Build()
    {
        Enter();
        App.Plug(new EventsFeature());
        var screens = App.Plug(new SeasonPassFeature()).Screens!;
        screens.Pass.AddSeasonPassKeys(17);
        Ui.Open(new Vexo_VerirEduzUIPanel(screens)).seasonPassLeaderButton.Press();
        var panel = (Vexo_VerirEduzLeaderBoardPanel)Ui.Panels[^1];
        PassTime(1);

        Expect("the players stand by their levels", () =>
            panel.usersLeaderBoard.Count > 5 && panel.usersLeaderBoard.Zip(panel.usersLeaderBoard.Skip(1)).All(
                pair => pair.First.ReachLevel >= pair.Second.ReachLevel));
        Step("press the own row", () => panel.Ranking.Chosen!(Community.Me));
        Expect("it says so", () => Says("This is You!"));
    }
}
