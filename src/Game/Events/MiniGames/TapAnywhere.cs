using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Events.MiniGames;

/// <summary>Covers a whole page and takes its presses, and Enter. A double click counts as one press.</summary>
internal sealed class TapAnywhere : TouchAreaDetector
{
    private const double Rest = 0.35;

    public TapAnywhere(Ui ui, Action tapped)
    {
        Name = "Tap to continue";
        this.CoverStage(ui);
        Order = 9;
        IsMain = true;
        var clock = ui.Stage.Clocks.Real;
        var restsUntil = clock.Now + Rest;
        Pressed += () =>
        {
            if (clock.Now < restsUntil) return;
            restsUntil = clock.Now + Rest;
            ui.Stage.Sound("ButtonTap");
            tapped();
        };
    }
}
