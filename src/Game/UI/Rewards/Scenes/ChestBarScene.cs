/*
 * Puts three chest bars, a grid of cells and a pack's card into one column, then works the first
 * bar. A press on a chest that isn't reached only opens a tooltip, while one on a reached chest
 * raises ClaimPressed, whose handler claims the rewards and draws the bar again. The claim's key
 * in SPrefs is the only record of what is taken.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Interface;
using static Dornapel.Game.Foundation.RewardChestType;

namespace Dornapel.Game.UI;

/// <summary>Bars with chests, cells with rewards, and a tooltip.</summary>
public sealed class ChestBarScene : RewardsScene
{
    protected override void Build()
    {
        RewardList five = [.. Dozen.Skip(5).Take(5)];
        ChestStop[] stops = [new(10, five), new(20, five, SILVER), new(35, five, SILVER), new(50, five, GOLD)];
        var manyChests = new ChestBar(Ui, stops, width: 900, Ui.Art.GetRewardSprite(RewardTypes.Star), ProgressFill.Gold);
        var oneChest = new ChestBar(
            Ui, [new(300, five, SILVER)], width: 900, Ui.Art.GetTargetSpirteForCollection(EventGoalTarget.GreenCandy));
        var plainRewards = new ChestBar(
            Ui, [new(5, [new(RewardTypes.Coin, 100)], Chest: null), new(1500, [new(RewardTypes.Unlimited_Life, 30)], Chest: null)],
            width: 900);
        // The card shows the first three rewards, while its Rewards property keeps the whole list.
        var pack = new RewardGiver(Ui, five, slots: 3);
        // Adds two special texts: a Coal amount of 0 shows no text at all, and 12500 is a long
        // number for a small cell.
        RewardList manyRewards = [.. Dozen, new(RewardTypes.Coal, 0), new(RewardTypes.CoinBunch, 12500)];
        var cells = new RewardGrid(Ui, manyRewards, size: 110, maxItemCountInRow: 7);
        Add(new Column(Gap.Large, manyChests, oneChest, plainRewards, cells, pack)
        {
            Ground = Ui.Art["ui/PanelFrame"],
            Padding = Gap.Huge,
        }, 540, 960);
        // With 23 points the stops at 10 and 20 are reached, and those at 35 and 50 are not. The
        // steps below press numbers 2 and 1 for that reason.
        manyChests.Show(23, IsClaimed);
        oneChest.Show(186);
        plainRewards.Show(3);
        manyChests.ClaimPressed += number =>
        {
            // ClaimOnce gets the same key that IsClaimed looks up, so the claim has to come before
            // Show for the bar to draw the chest as taken.
            Ui.Rewards.OnPlayClaimAnimation(Game.Rewards.ClaimOnce($"Chest{number}", stops[number].Rewards), manyChests.Chests[number]);
            manyChests.Show(23, IsClaimed);
        };

        Step("press a chest that is not reached", () => Click(manyChests.Chests[2]));
        Expect("a tooltip shows what is in it", () => Ui.Bubble.IsShown && !IsClaimed(2));
        Step("press a chest that is reached", () => Click(manyChests.Chests[1]));
        Expect("it is claimed", () => !Ui.Bubble.IsShown && IsClaimed(1));
        Step("fill the bar", () => manyChests.Show(60, IsClaimed, seconds: 0.8));
        Step("open a tooltip with a text", () =>
            Ui.Rewards.OnShowPopUpInformation([.. five.Take(2)], oneChest.Chests[0], Ui.Texts["Take Your Reward!"]));

        // The first chest counts as claimed from the start.
        bool IsClaimed(int number) => number == 0 || Game.SPrefs.HasKey($"Chest{number}");
    }
}
