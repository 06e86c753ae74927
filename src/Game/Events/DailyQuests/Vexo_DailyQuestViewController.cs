using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Input;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.DailyQuests;

/// <summary>The day's quests as cards under a countdown to midnight. It lies over the events page, under the home's bars.</summary>
public sealed class Vexo_DailyQuestViewController : Control
{
    private const string unlockString = "Unlock After Level {0}";
    private const double moveYDuration = 0.3;
    private const float Pitch = Vexo_DailyQuestCard.CardHeight + Gap.Medium;

    /// <summary>From the top down.</summary>
    public IReadOnlyList<Vexo_DailyQuestCard> sceneTaskCards => cards;

    public Button Cross { get; }

    private readonly Ui ui;
    private readonly Vexo_DailyQuests quests;
    private readonly Page page;
    private List<Vexo_DailyQuestCard> cards = [];

    /// <summary>From a claim until its card has reached its place. Meanwhile the cards stay as they are.</summary>
    private bool isWaiting;

    public Vexo_DailyQuestViewController(Ui ui, Vexo_DailyQuests quests)
    {
        this.ui = ui;
        this.quests = quests;
        Name = "DailyQuests";
        IsModal = true;
        Size = ui.Stage.Root.Size;
        Pivot = default;
        Clock = ui.Stage.Clocks.Real;
        page = Add(new Page(ui, ui.Texts[quests.Timer.Schedule.Title], Theme.Teal, "quests/HeaderDailyQuests") { Foot = Page.BarHeight });
        page.SetBackdrop("quests/BackdropDailyQuests");
        page.HangRibbon();
        // The counter in the picture gives way to the page's own seam.
        page.Head.Height -= 40;
        Cross = Add(ui.CloseButton(Close));
        Cross.Place = new(Width - 80, 208);
        SetUpUI();
        quests.OnQuestUpdate.Listen(Follow, Life);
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
        var itemHolders = new Node { Size = new(Width, cards.Count * Pitch) };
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

    /// <summary>For testers: the shows of a claim, with the quest's rewards and without its mark.</summary>
    public void RewardTest(Vexo_DailyQuestCard card)
    {
        if (!isWaiting) StartRewardCollection(card, () => quests.GrantForTest(card.activeQuest));
    }

    protected override bool Take(KeyPress key)
    {
        if (key.Key == Key.Escape) Close();
        return key.Key == Key.Escape;
    }

    private static float YOf(int slot) => (slot + 0.5f) * Pitch;

    private void Follow()
    {
        if (isWaiting) return;
        var active = quests.activeQuests;
        if (active.Count != cards.Count) SetUpUI();
        else if (cards.Find(card => card.Look == QuestStatus.Completed && card.activeQuest.taskStatus == QuestStatus.Collected) is { } paid)
            StartRewardCollection(paid, () => null);
        else
        {
            foreach (var (card, quest) in cards.Zip(active))
            {
                // Today may bring yesterday's quest again, in the same place.
                if (card.activeQuest != quest || quest.taskStatus < card.Look) card.FlipTo(quest);
                else card.Refresh();
            }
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
            // By then the chest hides it.
            if (granted is not null) yield return Wait.Seconds(1.1);
            card.HideReward();
            yield return Wait.Until(() => !isChestOpen);
            using (ui.Block("a quest is stamped", Life))
            {
                yield return Wait.Seconds(1);
                ui.Stage.Sound("UiGoalComplete");
                yield return Wait.Seconds(0.1);
                if (card.activeQuest.taskStatus != QuestStatus.notActive) card.Stamp();
                if (MoveItemToBottom(card)) yield return Wait.Seconds(moveYDuration);
            }
            isWaiting = false;
            Follow();
        }
    }

    /// <summary>The card slides down to just above those that were claimed before it. False when it is there already.</summary>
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
