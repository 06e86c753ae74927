using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>The first thing that is wrong with what a team's form holds.</summary>
/// <param name="Message">The key of a text, whose {0} and {1} are the two figures.</param>
public sealed record TeamFormFault(TeamFormFault.Place Where, string Message, int Least = 0, int Most = 0)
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

    /// <summary>Null when nothing is.</summary>
    public static TeamFormFault? Of(TeamDetail wish)
    {
        var name = wish.TeamName;
        var about = wish.TeamDESC;
        TeamFormFault ofName = new(Place.Name, "", MinimumCharRequiredForTeamName, MaximumCharRequiredForTeamName);
        TeamFormFault ofAbout = new(Place.Description, "", MinimumCharRequiredForTeamDescription, MaximumCharRequiredForTeamDescription);
        (bool IsSo, TeamFormFault At, string Message)[] checks =
        [
            (about.Any(char.IsSurrogate), ofAbout, "Invalid Characters!"),
            (IsBlank(name) && IsBlank(about), ofName, "Invalid Characters!"),
            (IsBlank(name), ofName, "Invalid Characters in TeamName!"),
            (IsBlank(about), ofAbout, "Invalid Characters in TeamDescription!"),
            (name.Length < ofName.Least, ofName, "Please Enter TeamName atleast {0} Characters!"),
            (about.Length < ofAbout.Least, ofAbout, "Please Enter TeamDescription atleast {0} Characters!"),
            (name.Length > ofName.Most, ofName, "Please maintain TeamName in {0} to {1} Characters!"),
            (about.Length > ofAbout.Most, ofAbout, "Please maintain TeamDescription in {0} to {1} Characters!"),
            (wish.TeamIcon == 0, new(Place.Badge, ""), "Please Select TeamBadge!"),
        ];
        return checks.Where(check => check.IsSo).Select(check => check.At with { Message = check.Message }).FirstOrDefault();
    }

    private static bool IsBlank(string text) => text != "" && string.IsNullOrWhiteSpace(text);
}
