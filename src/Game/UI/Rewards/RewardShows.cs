using System.Numerics;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.UI;

/// <summary>
/// The shows of rewards. Each takes what <see cref="PlayerData.Rewards"/> has granted, and calls back exactly once: when it is over,
/// when a press has skipped it, or at once when nothing was granted. Those that fill the screen wait for each other.
/// </summary>
public sealed partial class RewardShows(Ui ui)
{
    /// <summary>A chest has given out its last reward, and no other show waits: an advertisement may follow.</summary>
    public Signal ChestEmptied { get; } = new(ui.Game.Log, nameof(ChestEmptied));

    private readonly Queue<RewardShow> waiting = [];

    /// <summary>A chest bursts open, and a press sends what was in it into the backpack.</summary>
    /// <param name="header">"Take Your Reward!", when there is none.</param>
    /// <param name="isVisibleWatchAd">Offers to double the rewards for an advertisement, if there is one to show.</param>
    public void PlayRewardChestAnimation(Granted? granted, Action? then = null, Words? header = null, bool isVisibleWatchAd = false)
    {
        if (granted is not { Rewards.Count: > 0 }) then?.Invoke();
        else Play(
            new Vexo_RewardChestClaimUI(ui, granted, header ?? ui.Texts["Take Your Reward!"], isVisibleWatchAd), then, isAdWanted: true);
    }

    /// <summary>A cart brings what was bought.</summary>
    public void OnPlayAnimations(Granted? granted, Action? then = null, params IReadOnlyList<CartExtra> extras)
    {
        if (granted is null) then?.Invoke();
        else Play(new Vexo_CommonPurchaseCartAnimation(ui, granted.Rewards, extras), then);
    }

    /// <summary>
    /// From a button or a card: coins, stars and lives fly to their counters, one kind after another, and the rest into the
    /// backpack.
    /// </summary>
    /// <param name="from">The middle of the screen, when there is none.</param>
    public void FlyToCounters(Granted? granted, Node? from = null, Action? then = null)
    {
        var rewards = granted?.Rewards ?? [];
        var place = PlaceOf(from);
        ui.ItemMover.Fly(rewards, then, flight => ToCounters(flight, rewards, place));
    }

    /// <summary>The backpack comes, and everything jumps into it.</summary>
    /// <param name="hasBackdrop">The screen is dark meanwhile, and a press can only skip.</param>
    public void PlayRewardCollectAnimation(Granted? granted, Node? from = null, Action? then = null, bool hasBackdrop = false)
    {
        var rewards = granted?.Rewards ?? [];
        ui.ItemMover.Fly(rewards, then, flight =>
        {
            if (hasBackdrop && rewards.Count > 0) flight.AddBackdrop();
            return flight.IntoBag(rewards, PlaceOf(from), scale: 1.2f, endScale: 0.75f);
        });
    }

    /// <summary>The smallest show: the rewards rise from where they were claimed, and are gone.</summary>
    public void OnPlayClaimAnimation(Granted? granted, Node from, Action? then = null) =>
        ui.ItemMover.Fly(granted?.Rewards ?? [], then, flight => flight.Rise(granted?.Rewards ?? [], PlaceOf(from)));

    /// <summary>
    /// Lists what the player has gathered, and waits for a press. <see cref="RewardList.Summed"/> makes one cell of each kind.
    /// </summary>
    public void OnShowRewardsCollectionSummary(RewardList rewards, Action? then = null, Words? header = null) =>
        Play(new RewardCollectionClaimer(ui, rewards, header ?? ui.Texts["Rewards/Summary"]), then);

    /// <summary>Lets the player take one of two.</summary>
    /// <param name="claim">Claims the one that is picked, at the moment of the pick.</param>
    /// <param name="then">Hears 0 or 1; null when the panel was taken off the stage before a pick.</param>
    public void OpenChooseRewardPanel(
        RewardDataType first, RewardDataType second, Func<RewardDataType, Granted?> claim, Action<int?>? then = null)
    {
        var panel = new ChooseRewardController(ui, [first, second], claim);
        Play(panel, () => then?.Invoke(panel.Picked));
    }

    /// <summary>A tooltip beside a chest or a prize, with what it holds and perhaps some words below. The next press closes it.</summary>
    /// <param name="rewards">Without any, it has only the words.</param>
    /// <param name="armedAfter">So many seconds long no press closes it; infinity leaves that to <see cref="Bubble.HidePopUp"/>.</param>
    public void OnShowPopUpInformation(
        RewardList rewards, Node target, Words? text = null, InfoPopUpLayoutType layout = InfoPopUpLayoutType.HORIZONTAL,
        Vexo_InfoMessageTheme? infoMessageTheme = null, double armedAfter = 0)
    {
        var rewardsContentParent = rewards.Count == 0 ? null : new RewardGrid(ui, rewards, 140, maxItemCountInRow: 3, hasPlusSigns: true);
        var informationText = text is null ? null : (infoMessageTheme ?? new()).Write(ui.Stage.Lettering, text);
        if (rewardsContentParent is not null || informationText is not null)
            ui.Bubble.Show(new Column(Gap.Small, rewardsContentParent, informationText), target, layout, armedAfter);
    }

    private static IEnumerable<Wait> ToCounters(Flight flight, RewardList rewards, Vector2 from)
    {
        // Those for the backpack go together, when the first of them has its turn.
        var turns = rewards.GroupBy(reward => HasCounter(reward.SelectRewardType) ? reward.SelectRewardType : RewardTypes.None);
        foreach (var kinds in turns)
        {
            RewardList some = [.. kinds];
            var steps = kinds.Key == RewardTypes.None ? flight.IntoBag(some, from) : flight.ToCounter(some.Summed()[0], from, 0.9f);
            foreach (var step in steps) yield return step;
            yield return flight.Landed();
        }
    }

    private static bool HasCounter(RewardTypes kind) =>
        kind is RewardTypes.Coin or RewardTypes.Star or RewardTypes.Life or RewardTypes.Unlimited_Life;

    private static Vector2 PlaceOf(Node? from) => from is null ? ItemMover.CoinSpawnPosBase : Flight.MiddleOf(from);

    private void Play(RewardShow show, Action? then, bool isAdWanted = false)
    {
        // A moment after it has left the stage, in whatever way: by then the input is held again as it was.
        show.Life.AtEnd(() => ui.Stage.Clocks.Real.After(0, Over, ui.Stage.Root.Life));
        waiting.Enqueue(show);
        if (waiting.Count == 1) ui.Open(show);

        void Over()
        {
            waiting.Dequeue();
            if (waiting.TryPeek(out var next)) ui.Open(next);
            then?.Invoke();
            if (isAdWanted && waiting.Count == 0) ChestEmptied.Raise();
        }
    }
}
