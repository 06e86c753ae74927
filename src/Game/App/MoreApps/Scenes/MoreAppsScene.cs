/*
 * Tests the list of other games from the show signal to the hide signal, with a list and an icon
 * served from memory. The files are put in place before the signal is raised, because the opening
 * popup asks for the list at once.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class MoreAppsScene : ShellScene
{
    /// <summary>
    /// Rows 3 and 4 must be dropped, one for a section without a number and the other for an empty
    /// package name. Section 2 comes first in the file, which shows that sections are ordered by
    /// number.
    /// </summary>
    private const string List = $$"""
        [
          { "id": "1", "package_name": "tea", "app_name": "Tea Garden", "section_id": "2.For quiet evenings" },
          { "id": "2", "package_name": "jam & co", "app_name": "Jam Factory", "section_id": "1.New", "app_icon_url": "{{Site}}jam.png" },
          { "id": "3", "package_name": "lost", "app_name": "In no section", "section_id": "soon" },
          { "id": "4", "package_name": "", "app_name": "Without a page", "section_id": "1.New" },
          { "id": "5", "package_name": "pie", "app_name": "Pie Towers", "section_id": "1.New" }
        ]
        """;

    private const string Icon =
        "iVBORw0KGgoAAAANSUhEUgAAAAgAAAAICAIAAABLbSncAAAAGElEQVQI12P8H9XFgA2wMAj8wiEhOAglAEa6CU2ivGy8AAAAAElFTkSuQmCC";

    protected override void Build()
    {
        Outside.Files[Site + "MoreAppsList"] = System.Text.Encoding.UTF8.GetBytes(List);
        Outside.Files[Site + "jam.png"] = Convert.FromBase64String(Icon);
        App.Plug(new MoreAppsFeature());
        Game.Vexo_GameDelegates.Raise_OnShowMoreAppsPopup();

        Expect("the good rows stand in their sections", () =>
            string.Join(", ", Said()).Contains("New, Jam Factory, Pie Towers, For quiet evenings, Tea Garden"));
        Step("press a game", () => Press("Jam Factory"));
        // The space and the ampersand must arrive escaped, or the name would not stay in one
        // piece.
        Expect("its page opens", () => Outside.Pages is [Site + "MoreAppsPage" + "jam%20%26%20co"]);
        Step("close the list by its signal", Game.Vexo_GameDelegates.Raise_OnHideMoreAppsPopup);
        Expect("it is gone", () => Ui.Panels.Count == 0);
    }
}
