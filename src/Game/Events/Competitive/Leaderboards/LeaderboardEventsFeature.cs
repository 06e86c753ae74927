/*
 * Builds both leaderboards from one recipe and adds them to the app. PlugInto fetches the shared
 * services and figures, then calls Create once for each kind, which joins the rules, the look and
 * the table page into a contest. Each result then gets its place in the level strip.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Competitive;

/// <summary>Spring Masters and Bomb Dash, which share their rules and screens.</summary>
public sealed class LeaderboardEventsFeature : IFeature
{
    public Vexo_CommonEventStartCheck? SpringMasters { get; private set; }

    public Vexo_CommonEventStartCheck? BombDash { get; private set; }

    public void PlugInto(GameApp app)
    {
        // If the services or the figures are missing, both properties stay null and no leaderboard
        // is created, so callers must expect null.
        if (ContestServices.In(app, "leaderboards") is not { } services) return;
        if (app.Game.Figures.Read<LeaderboardsData>() is not { } data) return;
        SpringMasters = Create(EventType.SpringSession, "Spring Masters", Theme.Green, "races/SpringMastersHeader",
            "drops/MultiColorBooster", quoteKey: "Collect Springs and get amazing rewards!").WithStrip(LevelStripOrder.SpringMasters);
        BombDash = Create(EventType.BlastFever, "Bomb Dash", Theme.Orange, "races/BombDashHeader", "drops/Bomb", quoteKey: "BombDash/Quote")
            .WithStrip(LevelStripOrder.BombDash);

        Vexo_CommonEventStartCheck Create(EventType kind, string name, Theme theme, string header, string actionPicture, string quoteKey)
        {
            var rules = Vexo_CommonEventController.Of(kind, services.Events, services.Bots, data);
            // The token picture comes from the rules, so the screens show the same icon as the
            // event's state data.
            ContestLook look = new(name, theme, header, rules.eventIconInPanel, actionPicture, app.Ui.Texts[quoteKey])
            {
                FlightSounds = ("HammerSpkMainScreen", "HammerReachUpperBar"),
                FliesAsBadge = true,
            };
            var contest = new Vexo_CommonEventStartCheck(
                rules, look, services.Community, (shown, table) => new Vexo_CommonEventPlayAreaPop(shown, table),
                testPoints: (Add: 50, Remove: 10));
            app.Sockets.TesterActions.Add(new(name, "Play the flight of its points", contest.Shown.PlayAnim));
            return contest;
        }
    }
}
