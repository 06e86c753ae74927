using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The gift for one of the first three places. The lids of the three hop one after another.</summary>
public sealed class PlaceGift : Node
{
    public PlaceGift(Ui ui, int place, float size)
    {
        var waitBefore = 0.6 * place;
        var waitAfter = 2.4 - waitBefore;
        Clock = ui.Stage.Clocks.Real;
        Add(ui.Picture($"races/RaceGift{place}", size));
        Add(ui.Picture($"races/RaceGift{place}.Lid", size))
            .Begin().Wait(waitBefore).Then().JumpTo(0, 0, height: size / 7, seconds: 0.35).Wait(waitAfter).Loop();
    }
}
