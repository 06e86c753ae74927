using Dornapel.Game.UI;
using Dornapel.Platform.Input;

namespace Dornapel.Game.Events.MiniGames;

public sealed class SecretBoxCoalScene : SecretBoxSceneBase
{
    protected override void Build()
    {
        Game.SPrefs.SetBool("isFreeChanceUsed", true);
        Ui.Ads = new InstantAds();
        OpenGame(Midway, atCoal: true);
        LetTimePass("let the bomb take its place");
        Step("try to leave", () => Type(Key.Escape));
        Expect("a warning opens", () => Ui.Panels[^1] is Vexo_SecretBoxGameOverPanel);
    }
}
