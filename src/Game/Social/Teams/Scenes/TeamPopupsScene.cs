/*
 * Opens the team panels in turn, and checks after each step that the expected one is open alone.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams.Scenes;

/// <summary>The panels that open over the team pages, one after the other.</summary>
public sealed class TeamPopupsScene : PeopleScene
{
    protected override void Build()
    {
        Enter();
        var popups = Community.Popups;
        var manager = Ui.PopupManager;
        manager.WhichPopupOn(SelectPopup.EditTeam, isOffOtherPopup: false);

        Show<ChangeTeamPopup>("think of leaving", () => manager.WhichPopupOn(SelectPopup.LeaveTeamPopup, isOffOtherPopup: false));
        Show<ChangeTeamPopup>("think of another team", () => popups.SetDataChangeTeamPopup(Social.AllTeams.Teams["testteam1"]));
        Show<FindTeamPopup>("look at the best teams", () => popups.SearchClick(isChooseTopTeam: true));
        Show<FindTeamPopup>("look at the teams to join", () => popups.SearchClick(isChooseTopTeam: false));
        Show<InfoPopup>("ask what teams are", popups.i_BtnClick);
    }

    private void Show<T>(string step, Action open)
    {
        Step(step, () =>
        {
            // Clears what the step before left open, as a leftover panel would make the check
            // below fail. ToList copies the panels first, so that removing one can't disturb the
            // loop.
            foreach (var panel in Ui.Panels.ToList()) panel.Remove();
            open();
        });
        // The pattern matches only a list of exactly one panel of type T.
        Expect("it is open", () => Ui.Panels is [T]);
    }
}
