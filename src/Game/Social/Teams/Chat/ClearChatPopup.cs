/*
 * Asks for confirmation, checks again that the player may clear the chat, and has the TeamChat do
 * it. The answer is handled apart from the popup, which closes first: success opens the chat
 * popup, and failure shows a toast.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>Asks the leader whether to clear the team's chat.</summary>
public sealed class ClearChatPopup : Dialog
{
    public TextButton YesBtn { get; }

    private readonly Community community;
    private readonly TeamChat chat;

    public ClearChatPopup(Community community, TeamChat chat) : base(community.Ui, community.Ui.Texts["Chat/Clear"], Theme.Teal)
    {
        this.community = community;
        this.chat = chat;
        YesBtn = Ui.Button(Texts["Button/Yes"], ClearChatHistoryClick, Tint.Green, 360);
        YesBtn.IsCostly = true;
        SetFigure("characters/DogSurprised", 420, hiddenHeight: 0);
        Content.Put(
            Ui.Text(Texts["Chat/ClearQuestion"], TypeSize.Large), Ui.Caption(Texts["Chat/ClearText"]),
            new Row(Gap.Medium, Ui.Button(Texts["Button/No"], Close, Tint.Red, 360), YesBtn));
        community.CloseWhenTeamIsLeft(this, isForLeader: true);
    }

    private void ClearChatHistoryClick()
    {
        // The first matching reason wins, and null means that the chat may be cleared. The state
        // is read at the press, since it may have changed while the question was open.
        var refusal = Ui.Game.InternetConnection.IsInternetOff ? ToastMessage.Offline
            : community.Social.CurrentUser.User.TeamID == "" ? "Please Check your team!"
            : !community.Social.CurrentTeam.I_Am_TeamLeader ? "Chat/OnlyLeader"
            : null;
        if (refusal is not null)
        {
            Ui.Toast(refusal);
            return;
        }
        Close();
        // Bound to the app's life and not the popup's, because the popup has been told to close
        // before the request starts.
        chat.ClearChatHistory().ThenWith(community.App.Life, Ui.Game.Log, isDone =>
        {
            if (isDone) Ui.PopupManager.WhichPopupOn(SelectPopup.ChatPopup, isOffOtherPopup: true);
            else Ui.Toast("Try Again!");
        });
    }
}
