/*
 * Shows one of three inbox tabs as a column of cards, and keeps that column in step with the data.
 * Opening a tab builds an empty column, and Refresh then compares the keys of the wanted cards
 * with those on show, removing and adding only the differences. The constructor runs this once
 * without animation, and later changes repeat it with animation. Messages are requested separately
 * by Load, whose two flags only affect the text chosen for a tab without cards.
 */
using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Inbox;

/// <summary>The inbox with its three tabs. An open inbox follows changes in the messages and events.</summary>
public sealed class Vexo_InboxPanelController : Dialog
{
    /// <summary>
    /// These numbers are positions in the tab array of the constructor, so both must change
    /// together.
    /// </summary>
    internal const int MessageTab = 0;
    internal const int NewsTab = 1;
    internal const int RewardsTab = 2;

    public Pills tabButtons { get; }

    private GameUtilities Utilities => Ui.Game.GameUtilities;

    private readonly InboxFeature inbox;
    private readonly Column well;
    private readonly Badge messageBadge;
    private readonly Badge rewardBadge;
    /// <summary>
    /// Holds the cards of the open tab only, under the keys from WantedCards.
    /// </summary>
    private readonly Dictionary<string, InboxCard> spawnedCard = [];
    /// <summary>
    /// The column and its scroll view are null until OnPanelButtonClick first runs, so Refresh must
    /// not run before it.
    /// </summary>
    private Column spawnParent = null!;
    private ScrollView scroll = null!;

    /// <summary>The view that is shown while the open tab has no card, and the key of its text.</summary>
    private (string TextKey, Node View)? empty;

    private bool loadingMessage;
    private bool hasFailed;

    public Vexo_InboxPanelController(InboxFeature inbox) : base(inbox.App.Ui, inbox.App.Ui.Texts["Inbox/Title"], Theme.Blue, width: 1000)
    {
        this.inbox = inbox;
        SetFigure("quests/TopInbox");
        Content.Height = 1420;
        Content.Padding = new(48, 116, 48, 64);

        // Each word gives both a label and a picture: "News" uses the text "Inbox/News" and the
        // picture "quests/TabNews".
        tabButtons = new(Ui, Theme, ((string[])["Message", "News", "Rewards"])
            .Select(tab => new Choice(Texts[$"Inbox/{tab}"], $"quests/Tab{tab}")));
        messageBadge = tabButtons[MessageTab].Add(new Badge(Ui, size: 44));
        rewardBadge = tabButtons[RewardsTab].Add(new Badge(Ui, size: 44));

        well = Ui.Well(Theme);
        well.Ground = null;
        well.Fill = Colour.Of("#dceeff");
        well.Border = Colour.Of("#b4d4f4");
        well.Corner = 40;
        Content.Put(tabButtons, well);

        tabButtons.Opened += OnPanelButtonClick;
        // Loading starts before the first refresh, so an empty message tab can show the waiting
        // text instead of "No Record Found!".
        Load();
        tabButtons.Chosen = inbox.openTabIndex;
        OnPanelButtonClick(inbox.openTabIndex);
        Ui.Follow(this, () => Refresh(isAnimated: true));
        Ui.Game.Vexo_GameDelegates.onLogin.Listen(Load, Life);
    }

    private void Load()
    {
        if (Utilities.IsInternetOff) return;
        loadingMessage = true;
        inbox.Handler.LoadInboxMessages().ThenWith(Life, Ui.Game.Log, isDone =>
        {
            loadingMessage = false;
            hasFailed = !isDone;
        });
    }

    private void OnPanelButtonClick(int tab)
    {
        inbox.openTabIndex = tab;
        // The old cards belong to the column being replaced. If their keys stayed, Refresh would
        // take them as shown and leave the new column without them.
        spawnedCard.Clear();
        spawnParent = new(Gap.Small) { Padding = Gap.Tiny };
        // Forgetting the old text matters too: with the same key, CheckForEmptyCase would return
        // early and show nothing in the refilled well.
        empty = null;
        scroll = new(spawnParent) { FillsWidth = true, FillsHeight = true };
        well.Refill(scroll);
        Refresh(isAnimated: false);
    }

    private void Refresh(bool isAnimated)
    {
        // This comes first because the reward count and the event cards read allEventInfo.
        inbox.UpdateEvents();
        messageBadge.Count = inbox.Handler.UnclaimedCount;
        rewardBadge.Count = inbox.allEventInfo.Count(InboxFeature.IsReward);

        var wanted = WantedCards().ToList();
        foreach (var key in spawnedCard.Keys.Except(wanted.Select(card => card.Key)).ToList())
            if (spawnedCard.Remove(key, out var outdated)) outdated.RemoveCard();
        // The filter runs lazily, after earlier cards are stored, so two records with an equal key
        // give one card. A message whose text changes from "Hi" to "Hello" has a new key: its old
        // card went above, and a new one is made here.
        foreach (var (key, make) in wanted.Where(card => !spawnedCard.ContainsKey(card.Key)))
        {
            spawnedCard[key] = spawnParent.Add(make());
            if (isAnimated) spawnedCard[key].GrowIn();
        }

        CheckForEmptyCase();
    }

    /// <summary>
    /// Lists the cards of the open tab. A key contains everything that its card shows, so a changed record gets a new card.
    /// </summary>
    private IEnumerable<(string Key, Func<InboxCard> Make)> WantedCards() =>
        tabButtons.Chosen == MessageTab ? MessageCards() : EventCards(isNews: tabButtons.Chosen == NewsTab);

    private IEnumerable<(string Key, Func<InboxCard> Make)> MessageCards()
    {
        foreach (var message in inbox.Handler.inboxMessages)
        {
            yield return ($"{message.Id} {message.messageText} {message.Rewards}",
                () => new Vexo_InboxMessageCard(Ui, inbox.Handler, message));
        }
    }

    private IEnumerable<(string Key, Func<InboxCard> Make)> EventCards(bool isNews)
    {
        foreach (var info in inbox.allEventInfo.Where(isNews ? InboxFeature.IsNews : InboxFeature.IsReward))
        {
            var line = isNews ? info.eventInviteMessage : info.eventCollectMessage;
            yield return ($"{info.eventName} {line} {string.Join(' ', info.rewardDataIfCanCollect)}",
                () => new Vexo_RewardCollectCard(Ui, inbox, info, line, Close));
        }
    }

    private void CheckForEmptyCase()
    {
        const string offline = "No Internet Found!";
        const string failed = "Something Went Wrong ! Please Try Again Later !";
        var isMessages = tabButtons.Chosen == MessageTab;
        // The first matching case wins. A logged-out player who is offline sees the offline text
        // on every empty tab; once online, Messages shows waiting while it loads, News asks for a
        // login, and Rewards says that there is no record.
        var textKey = spawnParent.Children.Count > 0 ? ""
            : Utilities.IsInternetOff ? offline
            : isMessages && loadingMessage ? "State/Waiting"
            : tabButtons.Chosen != RewardsTab && !Utilities.IsLoggedIn ? "Inbox/LogIn"
            : isMessages && hasFailed ? failed
            : "No Record Found!";
        // No view counts as an empty key, so nothing happens while cards stay on show or the same
        // text still applies.
        if (textKey == (empty?.TextKey ?? "")) return;

        empty?.View.Remove();
        empty = null;
        scroll.IsVisible = textKey == "";
        if (textKey == "") return;

        // Trying again is offered only for messages, since Load requests nothing else.
        var button = textKey switch
        {
            "Inbox/LogIn" when inbox.App.Doors.Has(Door.SignIn) => Ui.Button(Texts["Inbox/SignIn"], () => inbox.App.Enter(Door.SignIn)),
            offline or failed when isMessages => Ui.Button(Texts["Button/TryAgain"], Load),
            _ => null,
        };

        var view = textKey == "State/Waiting" ? StateView.Waiting(Ui)
            : new(Ui, Ui.Picture("quests/Mailbox", 280), Texts[textKey], button: button);
        view.MaxWidth = InboxCard.CardWidth - 2 * Gap.Large;
        empty = (textKey, well.Add(new Column(Gap.None, view) { FillsHeight = true }));
    }
}
