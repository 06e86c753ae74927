/*
 * Shows the chat of all players and tells the shared GlobalChatManager, through its IsShown flag,
 * whether the tab is being looked at. ShowContent raises the flag; CloseContent lowers it and also
 * runs when the tab is hidden or its life ends. The warning above the chat depends on two stored
 * values, one for having been shown and one for having been closed, so each must be written at its
 * own moment.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Friends;

/// <summary>The tab with the chat of all players, below a warning that stays until the player closes it.</summary>
public sealed class GlobalTabContent : Column, ITabContent
{
    /// <summary>
    /// Set once the warning has been shown. <see cref="DBKeys.IsGlobalChatWarningShowen"/> is set only when the player closes it.
    /// </summary>
    private const string UserChatWarningSaveKey = "GlobalChatUserWarningShowed";

    private readonly GameRoot game;
    private readonly GlobalChatManager chat;
    private readonly Row chatWarning;

    public GlobalTabContent(Community community, GlobalChatManager chat) : base(Gap.Small)
    {
        game = community.Game;
        this.chat = chat;
        FillsWidth = true;
        FillsHeight = true;
        var ui = community.Ui;
        chatWarning = ui.Card(
            new Column(Gap.None, ui.Text(ui.Texts["Friends/ChatWarning"], TypeSize.Small - 2, Align.Left))
            { FillsWidth = true, Align = Align.Left },
            ui.SmallButton(ui.Texts["Button/GotIt"], CloseChatWarning, width: 250));
        chatWarning.Ground = ui.Art["ui/RowGold"];
        chatWarning.IsVisible = game.MyDB.GetIntData(DBKeys.IsGlobalChatWarningShowen) == 0;
        Put(chatWarning, new ChatPanel(community, chat, Theme.Blue));

        // When another tab opens, this one is only hidden.
        ui.Follow(this, () =>
        {
            // Testing chat.IsShown first means a tab that is already closed does not lower the
            // flag again while it stays hidden.
            if (chat.IsShown && !IsVisible) CloseContent();
        });
        Life.AtEnd(CloseContent);
    }

    public static Node Head(Ui ui)
    {
        var head = new Node { Size = new(Stage.Width, 310) };
        head.Add(new Sprite(ui.Art["people/GlobalSky"]) { Pivot = TopLeft });
        head.Add(new Row(Gap.Small, ui.Picture("people/World", 110), ui.Heading(ui.Texts["Friends/GlobalChat"], 72, Theme.Blue)))
            .Place = new(Stage.Width / 2, 98);
        return head;
    }

    public void ShowContent()
    {
        var isFirstVisit = game.SPrefs.GetInt(UserChatWarningSaveKey) != 1;
        // Overrides the choice made in the constructor. If the warning counts as closed in MyDB
        // but the key in SPrefs isn't 1 yet, the first visit still shows it; later visits leave
        // its visibility alone.
        if (isFirstVisit) chatWarning.IsVisible = true;
        game.SPrefs.SetInt(UserChatWarningSaveKey, 1);
        chat.IsShown = true;
    }

    public void CloseContent() => chat.IsShown = false;

    private void CloseChatWarning()
    {
        // Stored as 1 so that the next tab to be built starts with the warning hidden; the line
        // below only hides it in this one.
        game.MyDB.SETDATA(DBKeys.IsGlobalChatWarningShowen, 1);
        chatWarning.IsVisible = false;
    }
}
