using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>All levels are won, and one chest is still to be claimed.</summary>
public sealed class NoLevelLeftScene : LadderScene
{
    protected override void Build()
    {
        var feature = Plug(EventKeys.CookRush, new CookRushFeature());
        // The first step is claimed, and the second one complete.
        AdvanceLadder(feature.Rush!, steps: 1, shareOfNext: 1);
        Game.SPrefs.SetInt(DBKeys.Level, App.Levels.GetMaxLevelCount() + 1);
        feature.Shown!.UnlockedBtnClick();

        Step("claim it", () =>
        {
            Click(((NoLevelLeft)Ui.Panels[0]).ClaimButton!);
            TakeChest();
        });
        Expect("nothing is owed any more", () => Ui.Panels is [NoLevelLeft] && !feature.Rush!.IsClaimReady);
    }
}
