namespace Dornapel.Game.Social.Data;

public enum SelectTeamType
{
    /// <summary>Anybody may join at once.</summary>
    Public,

    /// <summary>Joining needs a request.</summary>
    Private,
}
