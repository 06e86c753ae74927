/*
 * Creates the team chat and the inbox of lives, and connects both to the rest of the game: a tab
 * on the team's page, popups, a door, the count on the lives panel and actions for testers.
 * PlugInto looks up the teams and lives features just once, so they have to be plugged in earlier.
 * The popups, the tab and the door all work on the one chat and the one inbox made here.
 */
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams;

/// <summary>The team's chat, the stickers of all chats, and the inbox of lives.</summary>
public sealed class TeamChatFeature : IFeature
{
    /// <summary>The chat of the player's team. Null when the game runs without teams.</summary>
    public TeamChat? Chat { get; private set; }

    /// <summary>
    /// Set together with Chat, and null in the same cases.
    /// </summary>
    public LifeSendGetManager? Inbox { get; private set; }

    /// <summary>
    /// Each sticker popup is made anew, so the last selection is kept here and handed to the next
    /// one.
    /// </summary>
    private int lastSticker;

    public void PlugInto(GameApp app)
    {
        // Without a community or the chat's figures nothing is registered, and Chat and Inbox stay
        // null.
        if (app.Find<TeamsFeature>()?.Community is not { } community || app.Game.Figures.Read<TeamChatData>() is not { } data) return;
        var ui = app.Ui;
        var social = community.Social;
        var popups = app.Ui.PopupManager;
        var chat = new TeamChat(social, data);
        var inbox = new LifeSendGetManager(social);
        Chat = chat;
        Inbox = inbox;
        var helps = new TeamChatHelps(social);
        inbox.Add(helps);

        community.Tabs.Add(new(CommunityBoardPanel.Chat, "Team/Chat", () => new ChatTeamPanel(community, chat)));
        popups.Register(SelectPopup.ChooseStickerPopup, MakeStickerPopup);
        popups.Register(SelectPopup.ClearChatPopup, () => new ClearChatPopup(community, chat));
        popups.Register(SelectPopup.InboxPopup, FindOrMakeInbox);
        // The callback is attached after opening, so it also works when the inbox was already open
        // and is reused.
        app.Doors.Lead(Door.LivesInbox, closed => ui.Open(FindOrMakeInbox()).Closed += closed);
        // The lives panel shows the number of lives in the inbox.
        app.Find<LivesFeature>()?.livesRequest = () => inbox.GetLivesCount;

        var delegates = app.Game.Vexo_GameDelegates;
        // Either signal starts listening for mails with lives, and both subscriptions end with the
        // app's life.
        foreach (var signal in new[] { delegates.onLogin, delegates.onLeaderboardUserDataParsed })
            signal.Listen(social.LifeReqSendGetFunctionality.ListenLivesMails, app.Life);
        delegates.onLeaderboardUserDataParsed.Listen(helps.Refresh, app.Life);

        app.Sockets.TesterActions.Add(new("Team chat", "Ask again", chat.AskTimer.Skip));
        app.Sockets.TesterActions.Add(new("Team chat", "Empty inbox", DeleteCurrentUserLivesDoc));

        // Returns the inbox that is already open, if there is one, so the popup and the door don't
        // stack a second on top.
        Popup FindOrMakeInbox() => ui.Panels.OfType<FreeLivesPanelUI>().FirstOrDefault() ?? new(community, inbox);

        Popup MakeStickerPopup()
        {
            // The index is sent as plain text, so the eighth sticker becomes "7".
            var popup = new ChooseStickerPopup(
                ui, social.teamModuleScriptable, lastSticker, index => social.Run(chat.SendMessage(MessageType.EmojiType, $"{index}")));
            popup.Closed += () => lastSticker = popup.SelectedIndex;
            return popup;
        }

        void DeleteCurrentUserLivesDoc() => social.Run(social.LifeReqSendGetFunctionality.DeleteLifeRequestOf());
    }
}
