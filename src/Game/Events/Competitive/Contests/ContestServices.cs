using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Teams;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The objects that every event with made-up rivals needs.</summary>
public sealed record ContestServices(Vexo_EventsStarterController Events, Community Community, Vexo_BotHandler Bots)
{
    /// <summary>Returns null if the game has no events or no player profiles.</summary>
    /// <param name="purpose">The name of the event's own dice.</param>
    public static ContestServices? In(GameApp app, string purpose) =>
        app.Find<EventsFeature>()?.Events is { } events && app.Find<TeamsFeature>()?.Community is { } community
            ? new(events, community, new(app.Game.DiceFor(purpose), community.Social.teamModuleScriptable)) : null;
}
