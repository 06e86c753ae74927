using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>
/// The day's quests as cards, with a countdown to midnight. This page covers the events page, but not the bars of the home screen.
/// </summary>
public sealed class Vexo_DailyQuestViewController : Control
{
    private const string unlockString = "Unlock After Level {0}";
    private const double moveYDuration = 0.3;
    private const float DistanceBetweenCards = Vexo_DailyQuestCard.CardHeight + Gap.Medium;

    /// <summary>The cards from top to bottom.</summary>
    public IReadOnlyList<Vexo_DailyQuestCard> sceneTaskCards => cards;

    public Button Cross { get; }

    private readonly Ui ui;
    private readonly Vexo_DailyQuests quests;
    private readonly Page page;
    private List<Vexo_DailyQuestCard> cards = [];

    /// <summary>True from a claim until its card has reached its new place. The cards don't change in the meantime.</summary>
    private bool isWaiting;

    public Vexo_DailyQuestViewController(Ui ui, Vexo_DailyQuests quests)
    {
        this.ui = ui;
        this.quests = quests;
        Name = "DailyQuests";
        IsModal = true;
        this.CoverStage(ui);
        Clock = ui.Stage.Clocks.Real;

        page = Add(new Page(ui, ui.Texts[quests.Timer.Schedule.Title], Theme.Teal, "quests/HeaderDailyQuests") { Foot = Page.BarHeight });
        page.SetBackdrop("quests/BackdropDailyQuests");
        page.HangRibbon();
        // Cuts off the lower edge of the header picture, because the page has an edge of its own.
        page.Head.Height -= 40;
        Cross = Add(ui.CloseButton(Close));
        Cross.Place = new(Width - 80, 208);

        SetUpUI();
        quests.OnQuestUpdate.Listen(OnQuestUpdate, Life);

        Opacity = 0;
        FadeIn(0.18);
        ui.Stage.Sound("UiPopupOpen");
    }

    public void Close()
    {
        if (!IsSolid) return;
        IsSolid = false;
        ui.Stage.Sound("UiPopupClose");
        FadeOut(0.16).Then(Remove);
    }

    public void SetUpUI()
    {
        cards = [.. quests.activeQuests.Select(quest => new Vexo_DailyQuestCard(ui, quests, quest, ClaimBtnClicked))];
        if (cards.Count == 0)
        {
            var unlockAfterText = ui.Texts[unlockString, quests.Timer.UnlockedAt];
            var notActiveViewOj = StateView.Locked(ui, unlockAfterText, ui.Texts["Quests/Invite"], "quests/Clipboard");
            page.Content.Refill(new Spacer(), notActiveViewOj, new Spacer());
            return;
        }

        var itemHolders = new Node { Size = new(Width, cards.Count * DistanceBetweenCards) };
        page.Content.Spacing = Gap.Tiny;
        page.Content.Padding = page.Content.Padding with { Top = 100 };
        var dailyQuestTimer = new CountdownChip(ui, () => quests.EndsAt, ChipLook.Dark);
        page.Content.Refill(new Row(Gap.Small, dailyQuestTimer, ui.Heading(ui.Texts["Quests/Until"], TypeSize.Small)), itemHolders);
        foreach (var (slot, card) in cards.Index())
        {
            itemHolders.Add(card).Place = new(Width / 2, YOf(slot) + 160);
            card.Opacity = 0;
            card.Begin().Wait(0.06 * slot).Then().MoveTo(card.X, YOf(slot), 0.35, AutoEase.BackOut).FadeIn(0.15);
            card.Invite(0.3 + 0.06 * slot);
        }
    }

    /// <summary>Plays a claim for testers: grants the rewards, but doesn't mark the quest.</summary>
    public void RewardTest(Vexo_DailyQuestCard card)
    {
        if (!isWaiting) StartRewardCollection(card, () => quests.GrantForTest(card.activeQuest));
    }

    protected override bool Take(KeyPress key)
    {
        if (key.Key == Key.Escape) Close();
        return key.Key == Key.Escape;
    }

    private static float YOf(int slot) => (slot + 0.5f) * DistanceBetweenCards;

    private void OnQuestUpdate()
    {
        if (isWaiting) return;
        var active = quests.activeQuests;
        if (active.Count != cards.Count)
        {
            SetUpUI();
            return;
        }

        // The inbox may have paid a quest. Then the card only gets its stamp.
        var paid = cards.Find(card => card.Look == QuestStatus.Completed && card.activeQuest.taskStatus == QuestStatus.Collected);
        if (paid is not null)
        {
            StartRewardCollection(paid, claim: () => null);
            return;
        }

        foreach (var (card, quest) in cards.Zip(active))
        {
            // At midnight, the same quest may have been chosen again. Its status is then lower than the one on its card.
            if (card.activeQuest != quest || quest.taskStatus < card.Look) card.FlipTo(quest);
            else card.Refresh();
        }
    }

    private void ClaimBtnClicked(Vexo_DailyQuestCard card)
    {
        if (!isWaiting && card.activeQuest.taskStatus == QuestStatus.Completed) StartRewardCollection(card, card.activeQuest.Claim);
    }

    private void StartRewardCollection(Vexo_DailyQuestCard card, Func<Granted?> claim)
    {
        isWaiting = true;
        var granted = claim();
        var isChestOpen = true;
        ui.Rewards.PlayRewardChestAnimation(granted, () => isChestOpen = false, isVisibleWatchAd: true);
        Clock.Run(Steps(), Life);

        IEnumerable<Wait> Steps()
        {
            // Waits until the chest hides the card.
            if (granted is not null) yield return Wait.Seconds(1.1);
            card.HideReward();
            yield return Wait.Until(() => !isChestOpen);
            using (ui.Block("a quest is stamped", Life))
            {
                yield return Wait.Seconds(1);
                ui.Stage.Sound("UiGoalComplete");
                yield return Wait.Seconds(0.1);
                // Midnight may have replaced the quest.
                if (card.activeQuest.taskStatus != QuestStatus.notActive) card.Stamp();
                var isMoving = MoveItemToBottom(card);
                if (isMoving) yield return Wait.Seconds(moveYDuration);
            }

            isWaiting = false;
            OnQuestUpdate();
        }
    }

    /// <summary>Moves the card to just above those that were claimed earlier. Returns false if it is already there.</summary>
    private bool MoveItemToBottom(Vexo_DailyQuestCard claimed)
    {
        List<Vexo_DailyQuestCard> sorted = [.. cards.OrderBy(card => card.Look == QuestStatus.Collected)];
        if (sorted.SequenceEqual(cards)) return false;
        cards = sorted;
        foreach (var (slot, card) in cards.Index())
        {
            card.Order = card == claimed ? 1 : 0;
            card.MoveTo(card.X, YOf(slot), moveYDuration, AutoEase.Linear);
        }
        return true;
    }
}
