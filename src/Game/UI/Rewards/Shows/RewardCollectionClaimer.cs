/*
 * Reveals a title, a grid of rewards and a hint one by one, and closes after a press. The
 * constructor collects these parts in animationList, whose order is the order of appearance.
 * RewardShow runs PlayEntrance over that list and then FinishEntrance, which a press can bring
 * forward. The next press leads to Continue. The base gets an empty list, so no reward is withheld
 * from the counters.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// Lists everything that the player has collected over some time, one reward after another. The counters stay as they are.
/// </summary>
public sealed class RewardCollectionClaimer : RewardShow
{
    public IReadOnlyList<RewardCell> GeneratedViews { get; }

    public Button ContinueButton { get; }

    private readonly Node[] animationList;

    internal RewardCollectionClaimer(Ui ui, RewardList rewards, Words header) : base(ui, rewards: [], raysFrom: ItemMover.CoinSpawnPosBase)
    {
        // Up to nine rewards stand three to a row. More of them form a grid that is about square:
        // ten rewards give 4 per row, and 780 / 4 = 195 for each cell.
        var perRow = rewards.Count <= 9 ? 3 : (int)Math.Ceiling(Math.Sqrt(rewards.Count));
        var grid = Scenery.Add(new RewardGrid(ui, rewards, 780f / perRow, perRow) { Place = ItemMover.CoinSpawnPosBase });
        GeneratedViews = grid.Cells;
        foreach (var cell in GeneratedViews)
        {
            var key = cell.Reward.SelectRewardType.IsMinutes() ? "Rewards/MoreMinutes" : "Rewards/More";
            cell.Amount.Words = ui.Texts[key, cell.Reward.Amount];
        }
        ContinueButton = AddHint(ui.Texts["Rewards/TapToContinue"]);
        animationList = [AddTitle(header), .. GeneratedViews, ContinueButton];
        foreach (var part in animationList) part.Scale = 0;
    }

    /// <summary>Shows a hundred each of the first eight kinds, for testers. Grants nothing.</summary>
    public static void OnTestAnimation(Ui ui) =>
        ui.Rewards.OnShowRewardsCollectionSummary([.. Enumerable.Range(0, 8).Select(kind => new RewardDataType((RewardTypes)kind, 100))]);

    protected override IEnumerable<Wait> PlayEntrance()
    {
        Stage.Sound("UiDailyRewardShow");
        yield return Wait.Seconds(BlackBG.OnPlayImageFadeAnimation(startAlpha: 0, endAlpha: 1).Length);
        Celebrate();
        foreach (var part in animationList)
        {
            if (part is RewardCell) Stage.Sound("PowerTrail");
            part.FadeIn(0.2);
            this.OnPlayOnlyPopInAnimation([part]);
            yield return Wait.Seconds(0.3);
        }
    }

    protected override void FinishEntrance()
    {
        foreach (var part in animationList) Appear(part);
    }

    /// <summary>
    /// Nothing flies here. The 0.4 seconds outlast the fade of the scenery, which takes 0.3.
    /// </summary>
    protected override void Continue() => Leave(rewards: [], _ => [Wait.Seconds(0.4)]);
}
