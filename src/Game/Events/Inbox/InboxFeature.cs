using Dornapel.Game.App;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Friends;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Inbox;

/// <summary>The inbox: messages from the staff, and news and rewards of the events. It has an entry on the events page.</summary>
public sealed class InboxFeature : IFeature
{
    public const string ButtonName = "Inbox";
    public const int UnlockLevel = Globalvariables.ShowInboxButtonAfterLevel + 1;

    public Vexo_InboxHandler Handler { get; private set; } = null!;

    /// <summary>The latest record of each event that has reported its status.</summary>
    public IReadOnlyList<EventInfo> allEventInfo => infos.Values;

    /// <summary>The last open tab, which the inbox opens with.</summary>
    internal int openTabIndex { get; set; }

    internal GameApp App { get; private set; } = null!;

    private readonly OrderedDictionary<string, EventInfo> infos = [];
    private bool hasLoadedToday;

    public static bool IsNews(EventInfo info) =>
        info.status is EventStatus.active or EventStatus.activeAndCanCollect or EventStatus.available;

    public static bool IsReward(EventInfo info) =>
        info.status is EventStatus.activeAndCanCollect or EventStatus.completedAndCanCollect or EventStatus.canCollect;

    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        var hub = app.Game.Vexo_GameDelegates;
        App = app;
        Handler = new(game, app.Life);
        hub.onEventUpdate.Listen(OnEventDataUpdate, app.Life);

        app.Sockets.EventEntries.Add(new(ButtonName, "Inbox/Title", "quests/ButtonInbox", State, InboxIconClick), order: int.MaxValue);
        app.Sockets.TesterActions.Add(new("Inbox", "Open", () => OpenInBoxPanel()));
        app.Sockets.TesterActions.Add(new("Inbox", "Show its traffic", () =>
            app.Ui.Toast(Words.Plain($"{Handler.ReadRequestCount} reads, {Handler.UpdateRequestCount} updates"))));

        app.SceneController.Arrived.Listen(_ => ReadMyInbox(), app.Life);
        hub.onLogin.Listen(() =>
        {
            hasLoadedToday = false;
            ReadMyInbox();
        }, app.Life);
        app.Find<FriendsFeature>()?.Requests?.onRequest.Listen(sender => Handler.AddMessage(FriendRequest(sender.DisplayName)), app.Life);
        game.Days.OnNewDay(() => hasLoadedToday = false, app.Life);

        void InboxIconClick() => OpenInBoxPanel();

        bool IsUnlocked() => game.MyDB.CurrentLevel >= UnlockLevel;

        SideButtonState? State() => IsUnlocked() ? new() { Count = Handler.UnclaimedCount } : null;

        // The inbox recognises a repeated request by its text. The player sees the Words instead, which follow the language.
        Vexo_InboxMessage FriendRequest(string name)
        {
            var title = app.Ui.Texts["Friends/Request"];
            var note = app.Ui.Texts["Friends/RequestNote", ("name", name)];
            var text = $"<size=155%>Friend Request</size><color=#825C5B> \n{name} Sent you a Friend Request! \n"
                + "Go to Playmates Tab To Respond Now!</color>";
            return new(game.Calendar.Now.Ticks, text, [Vexo_InboxMessage.patchNoteIdDesktopKey])
            {
                version = GameUtilities.Version,
                Words = Words.Join(title.Stressed(), "\n", note.In(Colour.Of("#825C5B"))),
            };
        }

        // Loads the messages before the inbox is opened, because its entry shows the number of new gifts.
        void ReadMyInbox()
        {
            if (hasLoadedToday || !IsUnlocked() || !game.GameUtilities.IsLoggedIn || game.GameUtilities.IsInternetOff) return;
            hasLoadedToday = true;
            Handler.LoadInboxMessages().Forget(game.Log);
        }
    }

    public Vexo_InboxPanelController OpenInBoxPanel() => App.Ui.Open(new Vexo_InboxPanelController(this));

    /// <summary>Grants an event's rewards and marks them as collected in one write. Returns null if there are none left.</summary>
    public Granted? Claim(string eventName)
    {
        UpdateEvents();
        if (infos.GetValueOrDefault(eventName) is not { eventAction: { } markCollected } info || info.rewardDataIfCanCollect.Count == 0)
            return null;
        return App.Game.Rewards.Claim([.. info.rewardDataIfCanCollect], isDue: () => IsReward(info), mark: () =>
        {
            info.status = EventStatus.completedAndCollected;
            markCollected();
        });
    }

    /// <summary>Makes every event report its current status.</summary>
    internal void UpdateEvents() => App.Find<EventsFeature>()?.Events?.SetStatus();

    private void OnEventDataUpdate(EventInfo info) => infos[info.eventName] = info;
}
