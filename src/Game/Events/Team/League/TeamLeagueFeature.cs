using Dornapel.Game.App;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Team;

/// <summary>An event in which teams compete by the levels that their members win.</summary>
public sealed class TeamLeagueFeature : IFeature
{
    private const string Point = "teamevents/LeaguePoint";

    private static readonly TeamEventLook Look = new("League", Point,
        [("goals/LevelWin", "TeamEvent/WinLevels"), (Point, "TeamLeague/Step2"), ("teamevents/LeagueTrophy", "TeamLeague/Step3")]);

    /// <summary>The rules of the league. Null if teams, events or the league's figures are missing.</summary>
    public Vexo_TeamLeagueManager? League { get; private set; }

    public void PlugInto(GameApp app)
    {
        if (app.Find<EventsFeature>()?.Events is not { } events || app.Find<TeamsFeature>()?.Community is not { } community
            || app.Game.Figures.Read<TeamLeagueData>() is not { } data) return;
        var league = new Vexo_TeamLeagueManager(events, community.Social, data);
        League = league;
        var start = new TeamEventStartCheck(community, league, Look, check => new Vexo_TeamLeague_PlayAreaPopupController(check, league),
            face => face with
            {
                // A place on the podium opens a panel of its own instead: see "Team league won" below.
                OpensByItself = () => league.PodiumPlace == 0 && face.OpensByItself!.Invoke(),
                HelpValues = [("points", Vexo_TeamLeagueManager.RequiredScore), ("parts", Vexo_TeamLeagueManager.Parts)],
            })
        {
            OnButtonClick_Random = OfferTeam,
            TellOffline = app.Ui.ShowNoInternet,
        };

        app.Sockets.HomeSteps.Add(
            new HomeStep("Team league won", () => start.Shown.CanEnter && league.PodiumPlace > 0, ShowWin), HomeStepOrder.Won);
        // In spite of its name, TestAdd10Score adds 1000 points.
        start.AddTesterAction("Add 1000 points", league.TestAdd10Score);
        start.AddTesterAction("Start over", league.ClearDataKey);

        void ShowWin(Action done)
        {
            var place = league.PodiumPlace;
            var share = league.ShareOf(league.Record!, league.Record!.OwnPoints);
            app.Ui.Open(new ContestWon(app.Ui, "TeamLeague", Theme.Blue, start.Shown.Title, place, share)).Closed += () =>
                app.Ui.Rewards.PlayRewardChestAnimation(league.ClaimAll(), done, isVisibleWatchAd: true);
        }

        bool OfferTeam()
        {
            if (!community.CanActOnline()) return false;
            var team = league.PickTeam();
            if (team is null) app.Ui.Toast("No Team Found");
            else community.OpenTeam(team);
            return team is not null;
        }
    }
}
