using Dornapel.Game.Foundation;

namespace Dornapel.Game.Social.Teams;

/// <param name="BalanceRequireToCreateTeam">The price of a team, in coins.</param>
/// <param name="MinLevelToCreateTeam">The required level that is preset in a new team's form.</param>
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
