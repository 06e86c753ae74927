namespace Dornapel.Game.Social.Data;

/// <summary>The tabs that assets/data/people.json lists for the screens of teams.</summary>
public enum SelectSideType
{
    CreateTeam,
    Teams,
    TopTeams,
    TopPlayers,
    Chat,
    MyTeam,
}
