/*
 * Leaves rewards of a bought pass unclaimed, then starts a new month. The old page must close and
 * the claimer stand alone in its place; once its rewards are taken, nothing may be owed.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>A new month begins while the page of the pass is open.</summary>
public sealed class SeasonPassSummaryScene : PassScene
{
    protected override void Build()
    {
        ReachStep(7, unclaimedFrom: 4, isBought: true);
        var panel = OpenPass();
        Events.BeginNow(EventKeys.SeasonPass);
        AdvanceTime(seconds: 4);

        Expect("the unclaimed rewards are listed", () => Ui.Panels is [RewardCollectionClaimer] && !panel.IsOpen);
        Step("take it", FinishShow);
        Expect("nothing is owed", () => !Pass.HaveAnyCollectionSummery);
    }
}
