/*
 * Opens a help page with ready-made nodes and a note, closes it by a press, and then opens a
 * longer one from picture names.
 */
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI.Scenes;

public sealed class HelpPageScene : UiScene
{
    protected override void Build()
    {
        var note = new Row(Gap.Medium, Ui.Picture("rewards/GiftBox", 150), Ui.Heading("Gold gives special rewards!", TypeSize.Body));
        (Node, Words)[] steps =
        [
            (HelpPage.Board(Ui), "Win levels"),
            (Ui.Picture("rewards/Star", 320), "Collect stars"),
            (Ui.Picture("rewards/ChestGoldOpen", 320), "Unlock rewards"),
        ];
        var help = Ui.Open(new HelpPage(Ui, "Season Pass", Theme.Purple, steps, note));
        // The area that closes the page is disabled until the entrance is over. Ribbon, three
        // pictures, two arrows and note card take 7 * 0.25 = 1.75 seconds, after the fade and its
        // pause.
        AdvanceTime(2);

        Step("press anywhere", () => Click(help));
        Expect("the page has closed", () => !help.IsOpen);
        Step("open a longer one", () => Ui.Open(new HelpPage(
            Ui, "Cook Rush", Theme.Green, ("ui/Map", "Win levels"), ("drops/GreenColor", "Collect as many green sweets as you can"),
            ("ui/Trophy", "Climb"), ("rewards/ChestGold", "Open chests"))));
    }
}
