/*
 * Hands the base page three pictures with their texts, and below them a tilted ticket beside a
 * note. These are built in the arguments of the base constructor, before the instance can be used,
 * so the helpers are static and get the Ui passed in.
 */
using Dornapel.Game.Economy;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Season;

/// <summary>Explains the pass: levels bring keys, and keys bring rewards.</summary>
public sealed class Vexo_VerirEduzHelpUIPanel(Ui ui, string icon, Words passName) : HelpPage(
    ui, passName, Theme.Purple with { Ribbon = Theme.Pink.Ribbon, Card = "season/PassPanel" },
    [
        (Board(ui), ui.Texts["Pass/Help/Levels"]),
        (ui.Picture(Vexo_VerirEduzController.KeyPicture, 320), ui.Texts["Pass/Help/Keys"]),
        (Treasure(ui), ui.Texts["Pass/Help/Rewards"]),
    ],
    new Row(Gap.Medium, ui.Ticket(icon, 220), Sentence(ui, passName, "Pass/Help/Note")) { Size = new(870, 150) })
{
    /// <summary>The pass's name in gold, above the text with the key <paramref name="appendString"/>.</summary>
    internal static Column Sentence(Ui ui, Words passName, string appendString)
    {
        var passNameText = ui.Heading(passName, TypeSize.Body + 4, Theme.Purple);
        passNameText.Colour = Ink.Gold;
        // The name stays on one line, while the text below it may wrap.
        passNameText.Wraps = false;
        var bottomInfoText = ui.Heading(ui.Texts[appendString], TypeSize.Small, Theme.Purple);
        bottomInfoText.Align = Align.Left;
        return new(Gap.None, passNameText, bottomInfoText) { Align = Align.Left, FillsWidth = true };
    }

    // Builds one picture out of three: the gift box and the coins are children of the open chest,
    // centred near its lower corners, so they stick out over its sides and move with it.
    private static Sprite Treasure(Ui ui)
    {
        var chest = ui.Picture("rewards/ChestGoldOpen", 320);
        chest.Add(ui.Picture("season/PassGiftBox", 160)).At(0.04f, 0.8f);
        chest.Add(ui.Picture("rewards/CoinBunch", 170)).At(0.96f, 0.8f);
        return chest;
    }
}
