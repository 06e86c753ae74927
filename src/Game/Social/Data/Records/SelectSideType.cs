namespace Dornapel.Game.Social.Data;

public enum SelectSideType
{
    CreateTeam,
    Teams,
    TopTeams,
    TopPlayers,
    Chat,
    MyTeam,
}
