/*
 * Checks that a poor answer closes the question and leaves only the help open.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class RateUsScene : ShellScene
{
    protected override void Build()
    {
        // The poor answer looks this feature up, so it must be plugged in.
        App.Plug(new HelpFeature());
        App.Plug(new RatingFeature()).OpenRateUsPanel();

        Step("say no", () => Press("Not really"));
        Expect("the help opens, but no browser", () => Ui.Panels is [Vexo_FAQPanelController] && Outside.Pages is []);
    }
}
