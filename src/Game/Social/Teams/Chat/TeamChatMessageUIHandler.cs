using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

/// <summary>The messages of a chat. The list follows new ones, unless the player is reading more than a screen above the end.</summary>
public sealed class TeamChatMessageUIHandler : Vexo_VerticleRecyclableScrollView<MainMessage, ChatInifiniteScrollData>
{
    /// <summary>The time in seconds after which the list reports a lost connection. Messages that arrive later are still shown.</summary>
    private const double MaxLoadTime = 5;

    private readonly ChatPanel panel;
    private readonly ChatMessageContentSetter chatMessageContentSetter;

    /// <summary>The messages that were in the list at its last update. Null while the chat wasn't loaded.</summary>
    private HashSet<ChatInifiniteScrollData>? chatMessageDatas;

    private string state = "";
    private bool isStale;
    private bool isOverdue;
    private Life? timeout;

    internal TeamChatMessageUIHandler(ChatPanel panel) : base(Gap.None, () => new(panel), (row, item) => row.UpdateData(item.Message))
    {
        var social = panel.Social;
        var ui = panel.Ui;
        this.panel = panel;
        chatMessageContentSetter = new(social, isTeamChat: panel.Team is not null);
        StaysAtEnd = true;
        Padding = new(Gap.Small + 4, Gap.Tiny);
        Add(new SetChatHeight(ui, this));
        panel.Source.Changed.Listen(TeamsPanel_onTeamPanelChatModified, Life);
        ui.Game.Vexo_GameDelegates.onChatStatusChanged.Listen(TeamsPanel_onTeamPanelChatModified, Life);
        chatMessageContentSetter.TeamFetched.Listen(TeamsPanel_onTeamPanelChatModified, Life);
        panel.Community.Follow(this, CheckForNewChatMessagesData);
        ui.Follow(this, () =>
        {
            ShowState();
            UpdateMessageView();
        });
        // Messages that are already loaded are animated once the list is on the stage.
        if (Items.Count > 0) ui.Stage.Clocks.Real.After(0, () => Appear(_ => true), Life);
    }

    public void GoToBottom() => JumpTo(Items.Count - 1, alignment: 1);

    public void UpdateMessageView()
    {
        foreach (var (_, row) in Shown) row.UpdateMessage();
    }

    /// <summary>Updates the list from the chat. New messages grow into their places.</summary>
    public void CheckForNewChatMessagesData()
    {
        isStale = false;
        var previous = chatMessageDatas;
        var isNearEnd = Offset >= End - Height;
        var items = panel.Source.Messages.Where(chatMessageContentSetter.CanShowMessage)
            .Select(message => new ChatInifiniteScrollData(message)).ToList();
        chatMessageDatas = panel.Source.IsLoaded ? [.. items] : null;
        Items = items;
        ShowState();
        if (chatMessageDatas is null) return;
        var hasNothingNew = previous is not null && items.TrueForAll(previous.Contains);
        if (hasNothingNew) return;
        if (isNearEnd) GoToBottom();
        Appear(item => previous is null || !previous.Contains(item));
    }

    private void Appear(Predicate<ChatInifiniteScrollData> isNew)
    {
        foreach (var (index, row) in Shown)
            if (row.IsOnStage && isNew(Items[index])) row.Appear();
    }

    // Changes come in bursts, and one update is enough for all.
    private void TeamsPanel_onTeamPanelChatModified()
    {
        if (!isStale) panel.Ui.Stage.Clocks.Real.After(0, CheckForNewChatMessagesData, Life);
        isStale = true;
    }

    private void ShowState()
    {
        var ui = panel.Ui;
        var source = panel.Source;
        var isLoading = !source.IsLoaded && source.IsShown;
        if (!isLoading) isOverdue = false;

        var previous = state;
        state = Items.Count > 0 || !source.IsShown ? ""
            : !ui.Game.Globalvariables.IsChatEnabled ? "off"
            : source.IsLoaded ? "empty"
            : isOverdue || ui.Game.InternetConnection.IsInternetOff ? "offline"
            : "waiting";
        if (state == previous) return;

        timeout?.End();
        if (state == "waiting")
        {
            timeout = new(Life);
            ui.Stage.Clocks.Real.After(MaxLoadTime, () => isOverdue = true, timeout);
        }

        Empty = state switch
        {
            "empty" => StateView.Empty(ui, ui.Texts["Chat/Empty"], ui.Texts["Chat/EmptyText"], "people/FriendsTea"),
            "off" => StateView.Empty(ui, ui.Texts["Chat/Empty"], ui.Texts["Chat/SwitchedOff"], "people/FriendsTea"),
            "offline" => StateView.Offline(ui),
            "waiting" => StateView.Waiting(ui),
            _ => null,
        };
    }
}
