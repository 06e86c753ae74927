/*
 * Checks that the button closes the time popup.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class TimeMismatchScene : AppScene
{
    protected override void Build()
    {
        // Must precede the popup, whose constructor reads the times once.
        Game.Calendar.Jump(TimeSpan.FromHours(29));
        var popup = Ui.Open(new Vexo_TimeMismatchPopUpUI(Ui));

        LetTimePass("read it");
        Step("agree", () => Click(popup.OkButton));
        Expect("it has gone", () => !popup.IsOpen);
    }
}
