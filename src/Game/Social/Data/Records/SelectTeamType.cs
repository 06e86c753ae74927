namespace Dornapel.Game.Social.Data;

public enum SelectTeamType
{
    /// <summary>Anybody can join at once.</summary>
    Public,

    /// <summary>Joining requires a request.</summary>
    Private,
}
