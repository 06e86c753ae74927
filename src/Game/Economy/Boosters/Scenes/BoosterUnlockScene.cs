/*
 * Opens the unlock panel for level 12, clicks its claim button twice in a row and checks that the
 * close callback has run only once after the reward has landed.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy.Scenes;

public sealed class BoosterUnlockScene : UiScene
{
    protected override void Build()
    {
        var closed = 0;
        var panel = NewBoosterUnlockPanel.OpenNewBoosterUnlockPanel(Ui, NewBoosterUnlockPanel.GetTypeByLevel(12), () => closed++)!;
        AdvanceTime(1);

        Step("double click on Claim", () =>
        {
            Click(panel.ClaimButton);
            Click(panel.ClaimButton);
        });
        Step("let it land", () => AdvanceTime(3));
        Expect("the callback has run once", () => closed == 1);
    }
}
