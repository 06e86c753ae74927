/*
 * Fills in the form for a new team, changes its badge through the picker and ends by putting a
 * name of two letters through the form's check.
 */
namespace Dornapel.Game.Social.Teams.Scenes;

public sealed class TeamCreateScene : PeopleScene
{
    protected override void Build()
    {
        Enter(isMember: false);
        OpenHome();
        var panel = Ui.SceneLayer.Tree().OfType<CreateTeamPanel>().Single();
        // The icon starts at 5, so the expectation of 7 can only hold once the choice has reached
        // the form.
        panel.Form.SetData(new() { TeamName = "Cake Mates", TeamDESC = "Kind bakers, daily lives!", RequiredLevel = 20, TeamIcon = 5 });

        Step("look at the badges", () => Tap("Change"));
        Step("pick one", () => Tap("Badge 7"));
        Step("take it", () => Tap("Choose"));
        Expect("the form has it", () => panel.Form.Settings.TeamIcon == 7);
        Step("enter a name that is too short", () =>
        {
            panel.Form.TeamName.Text = "Ab";
            panel.Form.Check();
        });
    }
}
