using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// The animations of rewards that <see cref="PlayerData.Rewards"/> has granted. Each calls back exactly once: when it is over, when it is
/// skipped, or at once if nothing was granted. Those that fill the screen wait for each other.
/// </summary>
public sealed partial class RewardShows(Ui ui)
{
    /// <summary>Raised after the show of a chest if no other show waits. An advertisement may follow.</summary>
    public Signal ChestEmptied { get; } = new(ui.Game.Log, nameof(ChestEmptied));

    private readonly Queue<RewardShow> unfinished = [];

    /// <summary>Shows a chest that bursts open. A press sends its rewards into the backpack.</summary>
    /// <param name="header">The title. By default "Take your reward!".</param>
    /// <param name="isVisibleWatchAd">Whether the player can double the rewards by watching an advertisement, if one is ready.</param>
    public void PlayRewardChestAnimation(Granted? granted, Action? then = null, Words? header = null, bool isVisibleWatchAd = false)
    {
        if (granted is not { Rewards.Count: > 0 })
        {
            then?.Invoke();
            return;
        }
        var title = header ?? ui.Texts["Take Your Reward!"];
        Play(new Vexo_RewardChestClaimUI(ui, granted, title, isVisibleWatchAd), then, isChest: true);
    }

    /// <summary>Shows a cart that brings what was bought.</summary>
    public void OnPlayAnimations(Granted? granted, Action? then = null, params IReadOnlyList<CartExtra> extras)
    {
        if (granted is null) then?.Invoke();
        else Play(new Vexo_CommonPurchaseCartAnimation(ui, granted.Rewards, extras), then);
    }

    /// <summary>
    /// Lets coins, stars and lives fly from a button or a card to their counters, one kind after another. Everything else flies into the
    /// backpack.
    /// </summary>
    /// <param name="from">The node where the flights start. By default, they start in the middle of the screen.</param>
    public void FlyToCounters(Granted? granted, Node? from = null, Action? then = null)
    {
        var rewards = granted?.Rewards ?? [];
        var place = PlaceOf(from);
        ui.ItemMover.Fly(rewards, then, flight => ToCounters(flight, rewards, place));
    }

    /// <summary>Shows the backpack, and lets all rewards jump into it.</summary>
    /// <param name="hasBackdrop">Whether the screen is dark meanwhile, so that a press only skips the animation.</param>
    public void PlayRewardCollectAnimation(Granted? granted, Node? from = null, Action? then = null, bool hasBackdrop = false)
    {
        var rewards = granted?.Rewards ?? [];
        ui.ItemMover.Fly(rewards, then, flight =>
        {
            if (hasBackdrop && rewards.Count > 0) flight.AddBackdrop();
            return flight.IntoBag(rewards, PlaceOf(from), scale: 1.2f, endScale: 0.75f);
        });
    }

    /// <summary>Lets the rewards rise from where they were claimed, and disappear. This is the smallest animation.</summary>
    public void OnPlayClaimAnimation(Granted? granted, Node from, Action? then = null) =>
        ui.ItemMover.Fly(granted?.Rewards ?? [], then, flight => flight.Rise(granted?.Rewards ?? [], PlaceOf(from)));

    /// <summary>Lists what the player has collected, and waits for a press.</summary>
    /// <param name="rewards">Use <see cref="RewardList.Summed"/> to list each kind only once.</param>
    public void OnShowRewardsCollectionSummary(RewardList rewards, Action? then = null, Words? header = null) =>
        Play(new RewardCollectionClaimer(ui, rewards, header ?? ui.Texts["Rewards/Summary"]), then);

    /// <summary>Lets the player choose one of two rewards.</summary>
    /// <param name="claim">Claims the chosen reward. Called at the moment of the choice.</param>
    /// <param name="then">Called with 0 or 1, or with null if the panel was removed before a choice.</param>
    public void OpenChooseRewardPanel(
        RewardDataType first, RewardDataType second, Func<RewardDataType, Granted?> claim, Action<int?>? then = null)
    {
        var panel = new ChooseRewardController(ui, [first, second], claim);
        Play(panel, () => then?.Invoke(panel.Picked));
    }

    /// <summary>Shows a tooltip beside a chest or a prize, with its rewards and perhaps a text. The next press closes it.</summary>
    /// <param name="rewards">If there are none, the tooltip has only the text.</param>
    /// <param name="pressClosesAfter">The seconds during which a press doesn't close the tooltip. They can be infinite.</param>
    public void OnShowPopUpInformation(
        RewardList rewards, Node target, Words? text = null, InfoPopUpLayoutType layout = InfoPopUpLayoutType.HORIZONTAL,
        Vexo_InfoMessageTheme? infoMessageTheme = null, double pressClosesAfter = 0)
    {
        var rewardsContentParent = rewards.Count == 0 ? null : new RewardGrid(ui, rewards, 140, maxItemCountInRow: 3, hasPlusSigns: true);
        var informationText = text is null ? null : (infoMessageTheme ?? new()).Write(ui.Stage.Lettering, text);
        if (rewardsContentParent is not null || informationText is not null)
            ui.Bubble.Show(new Column(Gap.Small, rewardsContentParent, informationText), target, layout, pressClosesAfter);
    }

    private static IEnumerable<Wait> ToCounters(Flight flight, RewardList rewards, Vector2 from)
    {
        // All rewards for the backpack form one group, whose key is None.
        var groups = rewards.GroupBy(reward => HasCounter(reward.SelectRewardType) ? reward.SelectRewardType : RewardTypes.None);
        foreach (var group in groups)
        {
            RewardList grouped = [.. group];
            var isForBackpack = group.Key == RewardTypes.None;
            var steps = isForBackpack ? flight.IntoBag(grouped, from) : flight.ToCounter(grouped.Summed()[0], from, scale: 0.9f);
            foreach (var step in steps) yield return step;
            yield return flight.UntilLanded();
        }
    }

    private static bool HasCounter(RewardTypes kind) =>
        kind is RewardTypes.Coin or RewardTypes.Star or RewardTypes.Life or RewardTypes.Unlimited_Life;

    private static Vector2 PlaceOf(Node? from) => from is null ? ItemMover.CoinSpawnPosBase : Flight.MiddleOf(from);

    private void Play(RewardShow show, Action? then, bool isChest = false)
    {
        // The next show opens only after everything that belongs to this one has ended.
        show.Life.AtEnd(() => ui.Stage.Clocks.Real.After(0, ShowNext, ui.Stage.Root.Life));
        unfinished.Enqueue(show);
        if (unfinished.Count == 1) ui.Open(show);

        void ShowNext()
        {
            unfinished.Dequeue();
            if (unfinished.TryPeek(out var next)) ui.Open(next);
            then?.Invoke();
            if (isChest && unfinished.Count == 0) ChestEmptied.Raise();
        }
    }
}
