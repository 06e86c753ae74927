using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Covers a whole page and takes its presses, and Enter. A double click counts as one press.</summary>
internal sealed class TapAnywhere : TouchAreaDetector
{
    /// <summary>The pause after a press, in which further presses are ignored.</summary>
    private const double RestSeconds = 0.35;

    public TapAnywhere(Ui ui, Action tapped)
    {
        Name = "Tap to continue";
        this.CoverStage(ui);
        Order = 9;
        IsMain = true;
        var clock = ui.Stage.Clocks.Real;
        var restsUntil = clock.Now + RestSeconds;
        Pressed += () =>
        {
            if (clock.Now < restsUntil) return;
            restsUntil = clock.Now + RestSeconds;
            ui.Stage.Sound("ButtonTap");
            tapped();
        };
    }
}
