using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Events.MiniGames;

public sealed class SecretBoxCoalScene : SecretBoxSceneBase
{
    protected override void Build()
    {
        // Uses up the player's free continue. The next one costs coins or an advertisement.
        Game.SPrefs.SetBool("isFreeChanceUsed", true);
        Ui.Ads = new InstantAds();
        // The coal is shown as a bomb.
        OpenGame(Midway, atCoal: true);
        LetTimePass("let the bomb move to the middle");
        Step("try to leave", () => Type(Key.Escape));
        Expect("a warning opens", () => Ui.Panels[^1] is Vexo_SecretBoxGameOverPanel);
    }
}
