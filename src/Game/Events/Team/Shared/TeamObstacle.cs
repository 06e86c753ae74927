namespace Dornapel.Game.Events.Team;

/// <summary>What keeps a player out of a team event, in the order in which he is told.</summary>
public enum TeamObstacle
{
    None,
    Offline,
    NotSignedIn,
    NoTeam,
    TooFewMembers,
}
