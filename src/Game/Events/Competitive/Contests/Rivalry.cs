using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Game.Events.Competitive;

/// <summary>What every event against made-up rivals stands on.</summary>
public sealed record Rivalry(Vexo_EventsStarterController Events, Community Community, Vexo_BotHandler Bots)
{
    /// <summary>Null where the game has no events, or no pictures of players.</summary>
    /// <param name="purpose">Each event has dice of its own.</param>
    public static Rivalry? In(GameApp app, string purpose) =>
        app.Find<EventsFeature>()?.Events is { } events && app.Find<TeamsFeature>()?.Community is { } community
            ? new(events, community, new(app.Game.DiceFor(purpose), community.Social.teamModuleScriptable)) : null;
}
