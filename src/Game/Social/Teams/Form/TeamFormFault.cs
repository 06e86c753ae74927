using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>The first mistake in a team's form.</summary>
/// <param name="Message">The key of a text. {0} and {1} in it stand for the shortest and longest length.</param>
public sealed record TeamFormFault(TeamFormFault.Place Where, string Message, int Min = 0, int Max = 0)
{
    public enum Place
    {
        Name,
        Description,
        Badge,
    }

    public const int MinimumCharRequiredForTeamName = 3;
    public const int MaximumCharRequiredForTeamName = 12;
    public const int MinimumCharRequiredForTeamDescription = 5;
    public const int MaximumCharRequiredForTeamDescription = 30;

    /// <summary>Returns the first mistake in a team's settings, or null if they are valid.</summary>
    public static TeamFormFault? Of(TeamDetail settings)
    {
        var name = settings.TeamName;
        var description = settings.TeamDESC;
        TeamFormFault inName = new(Place.Name, Message: "", MinimumCharRequiredForTeamName, MaximumCharRequiredForTeamName);
        TeamFormFault inDescription = new(
            Place.Description, Message: "", MinimumCharRequiredForTeamDescription, MaximumCharRequiredForTeamDescription);
        (bool IsWrong, TeamFormFault Fault, string Message)[] checks =
        [
            (description.Any(char.IsSurrogate), inDescription, "Invalid Characters!"),
            (IsOnlySpaces(name) && IsOnlySpaces(description), inName, "Invalid Characters!"),
            (IsOnlySpaces(name), inName, "Invalid Characters in TeamName!"),
            (IsOnlySpaces(description), inDescription, "Invalid Characters in TeamDescription!"),
            (name.Length < inName.Min, inName, "Please Enter TeamName atleast {0} Characters!"),
            (description.Length < inDescription.Min, inDescription, "Please Enter TeamDescription atleast {0} Characters!"),
            (name.Length > inName.Max, inName, "Please maintain TeamName in {0} to {1} Characters!"),
            (description.Length > inDescription.Max, inDescription, "Please maintain TeamDescription in {0} to {1} Characters!"),
            (settings.TeamIcon == 0, new(Place.Badge, Message: ""), "Please Select TeamBadge!"),
        ];
        return checks.Where(check => check.IsWrong).Select(check => check.Fault with { Message = check.Message }).FirstOrDefault();
    }

    private static bool IsOnlySpaces(string text) => text != "" && string.IsNullOrWhiteSpace(text);
}
