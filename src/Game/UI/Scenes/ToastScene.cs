namespace Dornapel.Game.UI.Scenes;

public sealed class ToastScene : UiScene
{
    protected override void Build()
    {
        Ui.Toast("Team is full!");
        Step("wait", () => PassTime(StepTime));
        Expect("it is gone", () => Said() is null);
        Step("say it again", () => Ui.Toast("Team is full!"));
        Expect("it stands as it was given", () => Said() == "Team is full!");
        Step("say more while it stands", () => Ui.Toast(ToastMessage.PleaseWait));
        Expect("that stays until it can have been read", () => Said() == Ui.Texts[ToastMessage.PleaseWait]);
        Step("wait", () => PassTime(StepTime));
        Expect("and is gone", () => Said() is null);
        Step("let a room without a screen speak", () => Game.Vexo_GameDelegates.ShowToastMessage.Raise(ToastMessage.Offline));
        Expect("it is the text of that key", () => Said() == Ui.Texts[ToastMessage.Offline]);
    }

    private string? Said() => Ui.CoverLayer.Children.OfType<ToastMessage>().SingleOrDefault()?.Text;
}
