namespace Dornapel.Game.Social.Data;

/// <summary>Compares levels, and sorts players and teams. Equal ones keep their order.</summary>
public static partial class HelperFunctions
{
    public static bool IsNearer(int CurrentLevel, int OpponentLevel, int Range) =>
        CurrentLevel == OpponentLevel || Math.Abs((long)OpponentLevel - CurrentLevel) < Range;

    /// <summary>Sorts teams by their score, which is the sum of the members' levels.</summary>
    public static List<TeamDetail> SortingAccordingToReachLevel(IEnumerable<TeamDetail> teams) =>
        [.. teams.OrderByDescending(team => team.TeamScore)];

    public static List<LBUserDetail> SortingAccordingToReachTruck(IEnumerable<LBUserDetail> users) =>
        [.. users.OrderByDescending(user => user.StarTournamentScore)];
}
