/*
 * Pairs the figures of both leaderboards and joins their faults, each list prefixed with its
 * leaderboard's name.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

public sealed record LeaderboardsData(LeaderboardFigures SpringMasters, LeaderboardFigures BombDash) : IFigures
{
    public static string File => "leaderboard-events.json";

    public IEnumerable<string> Faults() => [.. SpringMasters.Faults("springMasters"), .. BombDash.Faults("bombDash")];
}
