namespace Dornapel.Game.UI.Scenes;

public sealed class LoaderScene : UiScene
{
    protected override void Build()
    {
        Ui.Loader.On();

        Expect("nothing can be pressed", () => Input.Blocks.Any);
        Step("say what is under way", () => Ui.Loader.SetDynamicText("Signing in..."));
        Step("ask for it again, and wait", () =>
        {
            Ui.Loader.On();
            PassTime(8.5);
        });
        Expect("its time has started again", () => Ui.Loader.IsActive);
        LetTimePass("no answer comes");
        Expect("the loader has gone by itself", () => !Input.Blocks.Any && Ui.CoverLayer.Children.Count == 0);
    }
}
