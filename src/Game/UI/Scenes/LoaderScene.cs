namespace Dornapel.Game.UI.Scenes;

public sealed class LoaderScene : UiScene
{
    protected override void Build()
    {
        Ui.Loader.On();

        Expect("nothing can be pressed", () => Input.Blocks.Any);
        Step("say what is under way", () => Ui.Loader.SetDynamicText("Signing in..."));
        Step("show the loader again, and wait", () =>
        {
            Ui.Loader.On();
            // Another second follows each step. The first time-out of 10 seconds is then over, but the new one isn't.
            AdvanceTime(8.5);
        });
        Expect("its time-out has started again", () => Ui.Loader.IsActive);
        LetTimePass("no answer comes");
        Expect("the loader has gone by itself", () => !Input.Blocks.Any && Ui.CoverLayer.Children.Count == 0);
    }
}
