using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Teams;

/// <param name="BalanceRequireToCreateTeam">The price of a team, in coins.</param>
/// <param name="MinLevelToCreateTeam">The level that a new team asks of its members, unless its founder sets another.</param>
/// <param name="TeammateRequestRestTimeInMinutes">The time between two invitations in the global chat.</param>
public sealed record TeamsData(
    int BalanceRequireToCreateTeam, int LevelRequireToCreateTeam, int MinLevelToCreateTeam, int TeammateRequestRestTimeInMinutes) : IFigures
{
    public static string File => "teams.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(BalanceRequireToCreateTeam, 0, "balanceRequireToCreateTeam"),
        .. Check.AtLeast(LevelRequireToCreateTeam, 1, "levelRequireToCreateTeam"),
        .. Check.AtLeast(MinLevelToCreateTeam, 1, "minLevelToCreateTeam"),
        .. Check.AtLeast(TeammateRequestRestTimeInMinutes, 1, "teammateRequestRestTimeInMinutes"),
    ];
}
