/*
 * Draws one quest and keeps the drawn status in Look, which may lag behind the stored status while
 * an animation plays. FillDataFromTask rebuilds the whole card from the quest, while Refresh only
 * moves the bar until the quest is completed. HideReward, Stamp and FlipTo play what follows a
 * claim or an exchange, and the last two rebuild the card. A claim leaves through the callback
 * from the constructor, and an exchange goes through a rewarded ad to
 * Vexo_DailyQuests.RefreshQuest.
 */
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>The card of a quest, with its task, its progress, and its reward, claim button or stamp.</summary>
public sealed class Vexo_DailyQuestCard : Row, IAdRewardProvider
{
    public const float CardHeight = 268;

    private const float BoxSize = 206;
    private const float CardWidth = 1008;
    private const float BarWidth = 490;

    public Vexo_CollectItemQuest activeQuest { get; private set; }

    /// <summary>The status that the card shows. A claimed quest still looks completed until it is stamped.</summary>
    public QuestStatus Look { get; private set; }

    /// <summary>Null unless the reward can be claimed.</summary>
    public Button? claimBtnObj { get; private set; }

    /// <summary>Null unless the quest is active.</summary>
    public Button? RefreshBtn { get; private set; }

    public ProgressBar progressBarImage { get; private set; } = null!;

    private readonly Ui ui;
    private readonly Vexo_DailyQuests quests;
    private readonly Action<Vexo_DailyQuestCard> claim;
    private Node rewardHolder = null!;
    /// <summary>
    /// The quest for which the latest ad was started. It is kept apart from activeQuest, which can
    /// change while the ad runs.
    /// </summary>
    private Vexo_CollectItemQuest? questToExchange;

    public Vexo_DailyQuestCard(Ui ui, Vexo_DailyQuests quests, Vexo_CollectItemQuest quest, Action<Vexo_DailyQuestCard> claim)
        : base(Gap.Medium - 6)
    {
        this.ui = ui;
        this.quests = quests;
        activeQuest = quest;
        this.claim = claim;
        Size = new(CardWidth, CardHeight);
        Padding = new(26, 0, 22, 14);
        FillDataFromTask(quest);
    }

    /// <summary>
    /// Rebuilds the card for the quest's present status. The bar, both buttons and the reward
    /// holder are replaced, so references taken before the call no longer belong to the card. The
    /// quest and Look are set first, because the helpers below read them.
    /// </summary>
    public void FillDataFromTask(Vexo_CollectItemQuest quest)
    {
        activeQuest = quest;
        Look = quest.taskStatus;
        var info = quest.taskInfo;
        // Relies on the order of QuestStatus: notActive (0) and Active (1) are unfinished,
        // Completed (2) and Collected (3) are not.
        var isUnfinished = Look <= QuestStatus.Active;
        Ground = ui.Art[Look switch
        {
            QuestStatus.Completed => "ui/CardReady",
            QuestStatus.Collected => "ui/CardDone",
            _ => "ui/CardCream",
        }];

        var taskIconImage = ui.Picture(info.TaskImage, 172);
        if (info.TaskId is QuestID.completeLevels or QuestID.completeLevelsWithoutFail)
            taskIconImage.Add(ui.Heading($"{info.RequiredAmount}")).Anchor = new(0.8f, 0.9f);

        // A finished quest shows the full streak, since the live counter no longer has to match
        // it.
        var winStreak = isUnfinished ? quests.Counters.ValidWinStreak : Zid3_DailyQuest.StreakLength;
        var taskNameTxt = ui.Text(ui.Texts[info.TaskName, ("0", info.RequiredAmount), ("1", winStreak)], TypeSize.Small + 4, Align.Left);
        if (Look == QuestStatus.Collected) taskNameTxt.Colour = Colour.Of("#3d6b22");

        // An unfinished quest gets a bar of 490 - 112 = 378, which leaves room for the exchange
        // button of 108.
        progressBarImage = new(ui.Stage, isUnfinished ? BarWidth - 112 : BarWidth, ProgressFill.Green);
        RefreshBtn = isUnfinished ? ExchangeButton() : null;
        // Must be made before the reward holder, which takes it in as a child.
        claimBtnObj = Look == QuestStatus.Completed ? ui.SmallButton(ui.Texts["Claim"], () => claim(this), width: 216) : null;
        rewardHolder = Look switch
        {
            QuestStatus.Completed => new Column(Gap.Tiny, SmallReward(), claimBtnObj),
            QuestStatus.Collected => ui.Picture("quests/StampDone", 190),
            _ => Boxed(Reward(176)),
        };

        var middle = new Column(
            Gap.None, new Row(Gap.None, taskNameTxt) { Size = new(BarWidth, 104), Align = Align.Left },
            new Row(Gap.Tiny, progressBarImage, RefreshBtn) { Height = 108 })
        {
            Width = BarWidth,
            Align = Align.Left,
        };
        Refill(Boxed(taskIconImage), middle, new Column(Gap.None, rewardHolder) { Width = 216 });
        ShowProgress(seconds: 0);
    }

    /// <summary>Updates the progress. When the quest is completed, its bar flashes and the card turns golden.</summary>
    public void Refresh()
    {
        // Only a card that looks active follows the record. A claimed card thus keeps its look
        // until Stamp, and a card in mid-flip until it is refilled.
        if (Look != QuestStatus.Active) return;
        if (activeQuest.taskStatus == QuestStatus.Active) ShowProgress(seconds: 0.3);
        else TaskCompleted();
    }

    public void TaskCompleted()
    {
        // Comes first because it replaces the bar and makes the claim button. The effects below
        // would otherwise play on the old bar, and Invite would find no button.
        FillDataFromTask(activeQuest);
        ui.Stage.Sound("BellReach");
        ui.ItemMover.PlayHitParticle(progressBarImage.ToSurface(progressBarImage.Size / 2));
        progressBarImage.DoClickAnimation();
        Invite(0.1);
    }

    /// <summary>Animates the claim button in, and then pulses it.</summary>
    public void Invite(double delay)
    {
        if (claimBtnObj is not { } button) return;
        // The button starts at nothing, so it stays unseen during the delay. The pulse begins only
        // when it has grown to full size.
        button.Scale = 0;
        button.Begin().Wait(delay).Then().Grow(1, 0.3, AutoEase.BackOut)
            .Then(() => button.Begin().Breathe(1.06f, 0.6));
    }

    /// <summary>Hides the reward and its button after the payment.</summary>
    public void HideReward()
    {
        claimBtnObj?.IsSolid = false;
        // With the field cleared, a later Invite does nothing. The button itself still shrinks
        // away inside the reward holder.
        claimBtnObj = null;
        rewardHolder.Shrink(0, 0.2, AutoEase.BackIn).Then(() => rewardHolder.IsVisible = false);
    }

    /// <summary>Drops the stamp onto the card, which is squashed for a moment.</summary>
    public void Stamp()
    {
        // The quest must be marked as collected by now, as only then does the refill put the stamp
        // into the reward holder, which drops from double size.
        FillDataFromTask(activeQuest);
        rewardHolder.Scale = 2;
        rewardHolder.Shrink(1, 0.14, AutoEase.QuadIn)
            .Then(() => Begin().ScaleTo(1.03f, 0.92f, 0.06).Then().ScaleTo(1, 1, 0.22, AutoEase.BackOut));
    }

    /// <summary>Flips the card over to show another quest.</summary>
    public void FlipTo(Vexo_CollectItemQuest quest)
    {
        activeQuest = quest;
        // Keeps Refresh from changing the card before it has turned.
        Look = QuestStatus.notActive;
        ui.Stage.Sound("Shuffle");
        // The card is refilled at height 0, when the change can't be seen. The step reads
        // activeQuest at that moment, so if another flip has begun by then, the newer quest is
        // shown.
        Begin().ScaleTo(1, 0, 0.16, AutoEase.QuadIn).Then(() => FillDataFromTask(activeQuest)).ScaleTo(1, 1, 0.3, AutoEase.BackOut);
    }

    public void WatchAds()
    {
        if (activeQuest.taskStatus != QuestStatus.Active) return;
        questToExchange = activeQuest;
        ui.Ads.ShowRewardedAd(this, shown: null, WatchAdTypes.DailyQuest);
    }

    /// <summary>
    /// Exchanges the quest remembered by WatchAds, if it is still active. One that was completed
    /// during the ad stays, with its reward. Clearing the field makes a second call do nothing.
    /// </summary>
    public void GiveAdWatchReward()
    {
        if (questToExchange is { taskStatus: QuestStatus.Active }) quests.RefreshQuest(questToExchange);
        questToExchange = null;
    }

    /// <summary>
    /// Shows the count, such as "3/5", or a word once the reward can be claimed. With 0 seconds the
    /// bar jumps to its share, as a newly built one should.
    /// </summary>
    private void ShowProgress(double seconds)
    {
        var state = activeQuest.GetEventStateData();
        progressBarImage.Words = state.CanCollectReward ? ui.Texts["Completed"] : $"{state.currentProgress}/{state.target}";
        if (seconds > 0) progressBarImage.FillTo(state.Share, seconds);
        else progressBarImage.Value = state.Share;
    }

    private Button ExchangeButton()
    {
        var button = ui.RoundButton("Exchange", "ui/Refresh", WatchAds, size: 108);
        button.Content.Add(ui.Picture("goals/WatchAd", 60)).Place = new(40, 36);
        // Without an exchange left the button is hidden, not left out, so RefreshBtn isn't null.
        // This is decided only when the card is filled.
        button.IsVisible = quests.CanExchange;
        return button;
    }

    /// <summary>The picture of the reward. Several rewards are shown as a silver chest, as in the inbox.</summary>
    private Node Reward(float size) =>
        ui.Prize(activeQuest.taskInfo.TaskRewards, size, RewardChestType.SILVER, GameUtilities.rewardTimePostFix);

    /// <summary>
    /// Fits the reward above the claim button. A single reward has its amount moved from the
    /// picture to a heading beside it, and anything else, such as a chest, is returned unchanged.
    /// </summary>
    private Node SmallReward()
    {
        var reward = Reward(92);
        if (reward is not RewardCell cell) return reward;
        cell.Amount.IsVisible = false;
        return new Row(Gap.None, cell, ui.Heading(cell.Amount.Text, TypeSize.Body));
    }

    /// <summary>
    /// Frames the content in colours that follow Look, so Look must be set before the call.
    /// </summary>
    private Column Boxed(Node content)
    {
        var (fill, border) = Look switch
        {
            QuestStatus.Completed => ("#fffae0", "#e8b73c"),
            QuestStatus.Collected => ("#f0fbe4", "#a5d184"),
            _ => ("#fbe6c8", "#e6bd86"),
        };
        return new(Gap.None, content) { Size = new(BoxSize), Corner = 28, Fill = Colour.Of(fill), Border = Colour.Of(border) };
    }
}
