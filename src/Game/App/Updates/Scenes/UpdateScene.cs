/*
 * Shows both forms of the update panel with the reward from the update data. The first must open
 * the download page; the second has an empty action, so its button only closes it.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class UpdateScene : ShellScene
{
    protected override void Build()
    {
        var reward = Game.Figures.Read<UpdateData>()!.Reward;
        Ui.Open(new UpdatePanel(Ui, reward, isUpdateClaimPanel: false, () => App.Links.Open(App.Links.StoreLink)));

        Step("ask for the update", () => Press("Update now"));
        Expect("the browser shows the download page", () => Outside.Pages is [Site + "StoreLink"]);
        Step("come back with the new version", () =>
            Ui.Open(new UpdatePanel(Ui, reward, isUpdateClaimPanel: true, onClickUpdateBtn: () => { })));
    }
}
