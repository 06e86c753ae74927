namespace Dornapel.Game.Events.Team;

/// <summary>The reasons why a player can't take part in a team event, in the order in which they are checked.</summary>
public enum TeamObstacle
{
    None,
    Offline,
    NotSignedIn,
    NoTeam,
    TooFewMembers,
}
