/*
 * Builds a dialog whose Play button only closes it; the feast is read for its end time and isn't
 * changed.
 */
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>Explains the feast, and shows how long it lasts.</summary>
public sealed class FeastStartPanel : Dialog
{
    public FeastStartPanel(Ui ui, Vexo_BoosterFeastEvent feast) : base(ui, ui.Texts["Event/BoosterFeast"], Theme.Purple)
    {
        SetFigure("characters/ChefCheer", 520);
        // Passed as a function, so the chip can read the end time anew.
        var startTimerTxt = new CountdownChip(ui, () => feast.EndsAt, ChipLook.Dark);
        Content.Put(
            startTimerTxt,
            ui.Showpiece("season/FeastPie", 400),
            ui.Text(Texts["Feast/Greeting"]),
            ui.MainButton(Texts["Button/Play"], Close));
    }
}
