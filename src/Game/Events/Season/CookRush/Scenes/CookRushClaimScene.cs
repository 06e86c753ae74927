using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>Two chests are earned at once.</summary>
public sealed class CookRushClaimScene : LadderScene
{
    protected override void Build()
    {
        var feature = Plug(EventKeys.CookRush, new CookRushFeature());
        Climb(feature.Rush!, 1, 500);
        var view = Ui.Open(new Vexo_CookRushEventUIView(Ui, feature.Rush!, feature.Shown!));

        Step("take the first", TakeChest);
        Step("take the second", TakeChest);
        Expect("the rest fills the next", () => view.IsOpen && feature.Rush is { CurrentCompletedSteps: 3, CurrentCollectedAmount: 40 });
    }
}
