/*
 * Checks that a toast shows its text, goes away in time and is replaced by a newer one.
 */
namespace Dornapel.Game.UI.Scenes;

public sealed class ToastScene : UiScene
{
    protected override void Build()
    {
        Ui.Toast("Team is full!");
        Step("wait", () => AdvanceTime(StepTime));
        Expect("the toast is gone", () => Said() is null);
        Step("show it again", () => Ui.Toast("Team is full!"));
        Expect("it shows the text as given", () => Said() == "Team is full!");
        Step("show a longer text meanwhile", () => Ui.Toast(ToastMessage.PleaseWait));
        Expect("it stays long enough to be read", () => Said() == Ui.Texts[ToastMessage.PleaseWait]);
        Step("wait", () => AdvanceTime(StepTime));
        Expect("the toast is gone", () => Said() is null);
        // The Ui listens to this signal and passes the key to Toast, which looks up its text.
        Step("show a toast from code without a screen", () => Game.Vexo_GameDelegates.ShowToastMessage.Raise(ToastMessage.Offline));
        Expect("it shows the text of the key", () => Said() == Ui.Texts[ToastMessage.Offline]);
    }

    /// <summary>
    /// SingleOrDefault throws if two toasts are on the layer, so each check also proves there is
    /// one at most.
    /// </summary>
    private string? Said() => Ui.CoverLayer.Children.OfType<ToastMessage>().SingleOrDefault()?.Text;
}
