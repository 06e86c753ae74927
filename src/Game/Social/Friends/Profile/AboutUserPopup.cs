/*
 * Builds a short profile dialog entirely in the constructor, from one player's record and the
 * record of their team if one is found. The values are read once, and nothing here refreshes them
 * while the dialog is open. Pressing the team card calls ShowTeamDetail, which chooses between a
 * toast and the team's panel.
 */
using Dornapel.Game.App;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>A short profile, for the rows of a league. <see cref="SelectPopup.AboutUserPopup"/> opens the full profile.</summary>
public sealed class AboutUserPopup : Dialog
{
    /// <summary>
    /// An id of five letters or fewer is shown whole.
    /// </summary>
    private const int VisibleIdLetters = 5;

    public AboutUserPopup(Community community, LBUserDetail user) : base(community.Ui, community.Ui.Texts["Profile/Title"], Theme.Orange)
    {
        // Null if no team is found. The team line then shows "---", and no card is put below.
        var teamInfo = community.Social.AllTeams.GetTeamDetail(user.TeamID);
        // "abcdefgh" becomes "abcde*******". The number of asterisks is fixed, so it doesn't tell
        // how long the id is.
        var id = user.ID.Length > VisibleIdLetters ? $"{user.ID[..VisibleIdLetters]}*******" : user.ID;
        var country = Small(Texts.NameOfCountry(user.Country));
        // Some names are so long that they would be cut off.
        country.MinFontScale = 0.5f;
        var lines = new Column(Gap.Tiny,
            community.NameLine(user, TypeSize.Large),
            Small(Texts["Profile/Id", ("id", id)]),
            Small(Texts["Profile/TeamId", ("id", teamInfo?.TeamID ?? "---")]),
            country)
        {
            FillsWidth = true,
            Align = Align.Left,
        };
        var picture = new ProfilePictureController(community, user, 220) { IsSolid = false };
        Content.Put(
            new Row(Gap.Medium, picture, lines) { FillsWidth = true },
            Ui.Inset(Stat("Team/Level", user.ReachLevel), Stat("Profile/LivesSent", user.Help),
                Stat("Profile/LivesReceived", user.Request)),
            teamInfo is null ? null : community.TeamCard(teamInfo, () => ShowTeamDetail(community, teamInfo)));

        Label Small(Words words) => Ui.OneLine(words, TypeSize.Small, Ink.Caramel);

        Column Stat(string name, int figure) => Ui.Stat(Texts[name], Ui.Texts.ToFormat(figure), 216);
    }

    // The team's panel opens over this one, which stays open.
    private void ShowTeamDetail(Community community, TeamDetail team)
    {
        // The player's own team gets a toast instead of a second panel.
        if (team.TeamID == community.Me.TeamID) Ui.Toast("It's your Team!");
        else community.OpenTeam(team);
    }
}
