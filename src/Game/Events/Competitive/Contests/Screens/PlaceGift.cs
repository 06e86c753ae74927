using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The gift for one of the first three places. The lids of the three hop one after another.</summary>
public sealed class PlaceGift : Node
{
    public PlaceGift(Ui ui, int place, float size)
    {
        Clock = ui.Stage.Clocks.Real;
        Add(ui.Picture($"races/RaceGift{place}", size));
        Add(ui.Picture($"races/RaceGift{place}.Lid", size))
            .Begin().Wait(0.6 * place).Then().JumpTo(0, 0, size / 7, 0.35).Wait(2.4 - 0.6 * place).Loop();
    }
}
