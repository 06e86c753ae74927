/*
 * Opens the privacy options, clicks the statistics choice, and checks the consent before and after
 * the panel is closed.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.AdsAnalytics.Scenes;

public sealed class PrivacyScene : UiScene
{
    protected override void Build()
    {
        var analytics = new Analytics(Game);
        var controller = new AdsConsentController(Ui, new(Ui, analytics), analytics);
        var panel = controller.ShowPrivacyOptionsForm();

        LetTimePass("read it");
        Step("refuse statistics", () => Click(panel.Statistics));
        // Checked while the panel is still open, so the click itself has to store the answer.
        Expect("the answer is stored at once", () => !controller.Consent.AllowsStatistics);
        Expect("personal advertisements stay off", () => !controller.Consent.AllowsPersonalAds);
        Step("close it", () => Click(panel.Cross!));
        Expect("the question is answered", () => controller.Consent.IsAnswered);
    }
}
