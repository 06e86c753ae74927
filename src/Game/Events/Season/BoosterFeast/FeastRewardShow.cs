/*
 * Carries the rewards of a step from the bar to the middle of the screen and on to their counters.
 * The constructor lays a row of reward cells over the bar's reward; PlayEntrance moves and
 * enlarges it, and FinishEntrance settles it and reveals the title and button. Continue then hands
 * the flights to Leave. The feast's page claims the step before opening this, and looks for a
 * grand prize once it has closed.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Season;

/// <summary>A step's reward jumps out of the bar to the middle of the screen, waits for a tap, and jumps on to its counter.</summary>
public sealed class FeastRewardShow : RewardShow
{
    private const double rewardJumpCenterDuration = 1;
    private const float scaleSizeAmount = 2;

    public Button TapToClaimButton { get; }

    private readonly RewardList rewards;
    private readonly Row itemToAnimateHolder;
    private readonly Node title;

    /// <param name="from">The reward in the bar.</param>
    public FeastRewardShow(Ui ui, RewardList rewards, Node from) : base(ui, rewards, ItemMover.CoinSpawnPosBase)
    {
        this.rewards = rewards;
        Name = "FeastReward";
        title = AddTitle(ui.Texts["Take Your Reward!"]);
        itemToAnimateHolder = Scenery.Add(new Row(Gap.Tiny, rewards.Select(reward => new RewardCell(ui, reward, 140)))
        {
            Place = Flight.MiddleOf(from),
            MaxPerLine = 3,
        });
        TapToClaimButton = AddHint(ui.Texts["Rewards/TapToClaim"]);
    }

    protected override IEnumerable<Wait> PlayEntrance()
    {
        PlayRewardCollectAnimation(rewardJumpCenterDuration, height: 200);
        // Waits exactly as long as the jump takes, so both must keep using the same constant.
        yield return Wait.Seconds(rewardJumpCenterDuration);
    }

    /// <summary>
    /// Repeats the move to the same centre and scale in 0.1 seconds, so the row ends there from
    /// wherever it was.
    /// </summary>
    protected override void FinishEntrance()
    {
        // A press may have cut the entrance short.
        PlayRewardCollectAnimation(0.1, height: 0);
        Stage.Sound("ChestOpenClip");
        Celebrate();
        ShowTapToClaimPanel();
    }

    protected override void Continue() => Leave(rewards, PlayRewardJumpAnimation);

    private void PlayRewardCollectAnimation(double seconds, float height) =>
        itemToAnimateHolder.Begin().JumpTo(ItemMover.CoinSpawnPosBase.X, ItemMover.CoinSpawnPosBase.Y, height, seconds)
            .Grow(scaleSizeAmount, seconds);

    private IEnumerable<Wait> PlayRewardJumpAnimation(Flight flight)
    {
        // Hidden at once, where the flights begin, so that the rewards aren't seen twice. The
        // flights themselves are made lazily, one reward after another.
        itemToAnimateHolder.IsVisible = false;
        return rewards.SelectMany(reward => flight.ToCounter(reward, ItemMover.CoinSpawnPosBase, scale: 1));
    }

    private void ShowTapToClaimPanel()
    {
        Appear(title);
        Appear(TapToClaimButton);
    }
}
