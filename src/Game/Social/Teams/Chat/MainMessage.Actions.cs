/*
 * Answers presses on a chat row's buttons and bubble. Most handlers first make sure that the game
 * is online, then pass the row's message and a cloud call to panel.SendRequest, whose callback
 * turns the result into a toast, a sound or a popup. They don't disable the buttons themselves:
 * the blocks that build the row do so, by asking panel.IsBusyWith.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Social.Teams;

// The actions of a row's buttons. When the cloud answers, the row may already show another message, so each action keeps its own message.
public sealed partial class MainMessage
{
    private const double SecondsToOfferDeleting = 4;

    /// <summary>
    /// Without a team chat this is false. UpdateData compares this value too, so a row is built
    /// again when the player becomes leader or stops being it.
    /// </summary>
    private bool CanDeleteMessage => panel.Team?.CanDeleteMessage(Message) == true;

    /// <summary>Returns whether the game is online. If not, shows a toast.</summary>
    private bool CheckOnline()
    {
        if (Ui.Game.InternetConnection.IsInternetOff) Ui.Toast(ToastMessage.Offline);
        return !Ui.Game.InternetConnection.IsInternetOff;
    }

    private void HelpBtnClick(HeartMeter meter)
    {
        if (!panel.CanDo(ChatAction.GiveLife)) return;
        meter.FlyIn(Btn!);
        panel.SendRequest(Message, panel.Source.SendHelpAndRequestMessage, isDone =>
        {
            // False can mean a refusal or a lost connection. CheckOnline shows its own toast when
            // offline, so only one of the two appears.
            if (!isDone && CheckOnline()) Ui.Toast("Chat/NoHelpNeeded");
        });
    }

    private void InboxBtnClick() => Ui.PopupManager.WhichPopupOn(SelectPopup.InboxPopup, isOffOtherPopup: false);

    private void RequestToJoinYesClick()
    {
        if (!CheckOnline()) return;
        panel.SendRequest(Message, request => Social.TeamMembership.Admit(request.UserID), result =>
        {
            if (result == TeamResult.Done) Ui.Stage.Sound("xmassPassRightTick");
            else if (result == TeamResult.Full) Ui.Toast("Team is full!");
            else if (result == TeamResult.Gone) Ui.Toast("User has been already Joined other team!");
            else panel.Community.Popups.ShowFailure(result);
        });
    }

    private void RequestToJoinNoClick()
    {
        if (CheckOnline()) DeleteThisMessage();
        // Offline, the request disappears only from this device.
        else Social.CurrentTeam_ChatManager.RemoveMessage(Message);
    }

    private void ClaimRiveZuraClick(TeamChat team)
    {
        if (!CheckOnline()) return;
        var gift = Message;
        panel.SendRequest(gift, team.ClaimRiveZura, isDone =>
        {
            // Claiming a gift twice also ends in false, so the claim is looked up again to choose
            // the text.
            if (!isDone && CheckOnline()) Ui.Toast(team.IsClaimed(gift) ? "Already Claimed" : "Try Again!");
        });
    }

    private void OnButtonClick_ViewTeam()
    {
        if (!CheckOnline()) return;
        panel.SendRequest(Message, invitation => Social.TeamManager.FetchTeam(ID: invitation.Message), found =>
        {
            // An invitation's text is the team's id. An answer with neither a team nor IsMissing
            // is treated as a lost connection.
            if (found.Value is { } team) panel.Community.OpenTeam(team);
            else Ui.Toast(found.IsMissing ? "Team has been removed!" : ToastMessage.Offline);
        });
    }

    /// <summary>A press on the bubble shows the delete button for a moment.</summary>
    private void OfferDeleting(MsgBlockAnim msgBlock)
    {
        Button? chatDeleteButton = null;
        msgBlock.OnPress(Ui.Art, () =>
        {
            // Once the button has faded out, the variable still holds it but its Parent is null,
            // so the next press makes a new one.
            if (chatDeleteButton is { Parent: not null })
            {
                chatDeleteButton.Remove();
                return;
            }

            chatDeleteButton = Ui.RoundButton("Delete message", "people/Clear", DeleteThisMessage, Tint.Red, 76);
            chatDeleteButton.Floats = true;
            chatDeleteButton.Anchor = new(IsRightSide ? 0 : 1, 1);
            chatDeleteButton.Place = new(IsRightSide ? 8 : -8, -40);
            chatDeleteButton.Scale = 0.4f;
            msgBlock.Add(chatDeleteButton).Grow(1, 0.2, AutoEase.BackOut)
                .Then().Wait(SecondsToOfferDeleting).Then().FadeOut(0.2).Then(chatDeleteButton.Remove);
        });
    }

    private void DeleteThisMessage()
    {
        if (panel.Team is not { } team || !CheckOnline()) return;
        // The handler checks the right to delete again, so a refusal shows the same toast as a
        // failed write.
        panel.SendRequest(Message, team.Handler.DeleteMessage, isDone =>
        {
            if (!isDone) Ui.Toast("Try Again!");
        });
    }
}
