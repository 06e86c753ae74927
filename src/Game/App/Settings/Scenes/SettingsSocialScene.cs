/*
 * Opens the panel without its door, goes to the Social tab, and checks that the chat switch
 * reaches the global flag and that the follow tile opens the list.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class SettingsSocialScene : ShellScene
{
    protected override void Build()
    {
        PlugAll();
        Ui.Open(new MySettingPanelControlls(App)).Tabs[(int)SettingsTab.Social].Press();

        Step("switch the chat off", () => Press("Chat"));
        Expect("it is off", () => !Game.Globalvariables.IsChatEnabled);
        Step("follow the bakery", () => Press("Follow"));
        Expect("the bakery's pages are listed", () => Ui.Panels[^1] is SocialPanelController);
    }
}
