using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Covers a whole page, and reacts to a press anywhere, to Enter and to Space. A double click counts as one press.</summary>
internal sealed class TapAnywhere : TouchAreaDetector
{
    /// <summary>The time in seconds for which presses are ignored, at the start and after each press.</summary>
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
