/*
 * Checks a filled-in team form and reports only one mistake at a time, so the order of the tests
 * in Of decides which one the player sees first. Every test ends the method, and a later test can
 * rely on the earlier ones having passed. InName and InDescription attach the length limits of
 * their field, which the message may show through {0} and {1}; the badge fault leaves both at 0.
 */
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
        // Emoji and other characters outside the basic plane are stored as surrogate pairs, so a
        // single one in the description is enough to stop here, before the name is looked at.
        if (description.Any(char.IsSurrogate)) return InDescription("Invalid Characters!");
        if (IsOnlySpaces(name) && IsOnlySpaces(description)) return InName("Text/Blank");
        if (IsOnlySpaces(name)) return InName("Invalid Characters in TeamName!");
        if (IsOnlySpaces(description)) return InDescription("Invalid Characters in TeamDescription!");
        // An empty text also ends up here, because IsOnlySpaces lets it through: "" has length 0,
        // which is below 3. Both minimums are tested before either maximum, so a short description
        // is reported before a name that is too long.
        if (name.Length < MinimumCharRequiredForTeamName) return InName("Please Enter TeamName atleast {0} Characters!");
        if (description.Length < MinimumCharRequiredForTeamDescription)
            return InDescription("Please Enter TeamDescription atleast {0} Characters!");
        if (name.Length > MaximumCharRequiredForTeamName) return InName("Please maintain TeamName in {0} to {1} Characters!");
        if (description.Length > MaximumCharRequiredForTeamDescription)
            return InDescription("Please maintain TeamDescription in {0} to {1} Characters!");
        // Icon 0 counts as no badge chosen, and is reported only once both texts are valid.
        return settings.TeamIcon == 0 ? new(Place.Badge, "Please Select TeamBadge!") : null;
    }

    private static TeamFormFault InName(string message) =>
        new(Place.Name, message, MinimumCharRequiredForTeamName, MaximumCharRequiredForTeamName);

    private static TeamFormFault InDescription(string message) =>
        new(Place.Description, message, MinimumCharRequiredForTeamDescription, MaximumCharRequiredForTeamDescription);

    /// <summary>
    /// False for "", true for "   ", so that an empty field is told the minimum length instead of
    /// being called invalid.
    /// </summary>
    private static bool IsOnlySpaces(string text) => text != "" && string.IsNullOrWhiteSpace(text);
}
