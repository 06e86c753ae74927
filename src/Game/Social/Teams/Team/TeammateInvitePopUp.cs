/*
 * Offers the ways to find new members in a bubble that OnShowPopUp opens. The constructor adds a
 * button for each way that is plugged in, friends or the global chat. The chat has a blue button
 * and a grey one, and SetRequestTimerUI switches between them by the time left in
 * community.Invitations. A press on the blue one posts an invitation and, once that has succeeded,
 * opens the chat.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A bubble with the two ways for a leader to find members: friends, and the global chat.</summary>
public sealed class TeammateInvitePopUp : Column
{
    private const float ButtonWidth = 440;

    private Ui Ui => community.Ui;

    private readonly Community community;

    private TeammateInvitePopUp(Community community) : base(Gap.Small)
    {
        this.community = community;
        if (community.InviteFriends is not null)
            Add(NewButton("Team/InviteFriends", Tint.Green, "people/AddFriend", OnButtonClick_FriendsInvite));

        // Without the chat, the bubble keeps at most the button for friends, and there is no
        // countdown to follow.
        if (community.SendGlobalChatMessage is null) return;
        var globalButton = Add(NewButton("Team/InviteAll", Tint.Blue, "people/World", OnButtonClick_GlobalInvite));
        // During the cooldown, a press only closes the bubble.
        var globalCoutdownTimerButton = Add(NewButton("Team/InviteAll", Tint.Grey, "people/Timer", () => { }));
        Ui.Follow(this, SetRequestTimerUI);

        void SetRequestTimerUI()
        {
            var left = community.Invitations.Left;
            // The two conditions are opposites, so exactly one of the buttons is visible. With a
            // second left, the grey one shows the countdown, and at zero the blue one returns.
            globalButton.IsVisible = left <= TimeSpan.Zero;
            globalCoutdownTimerButton.IsVisible = left > TimeSpan.Zero;
            globalCoutdownTimerButton.Words = left.GetRemainingTimeString(TimerTextStringType.DIGITAL_CLOCK_FORMAT);
        }
    }

    /// <summary>Shows the bubble to leaders and co-leaders. Other members go straight to the list of friends to invite.</summary>
    public static void OnShowPopUp(Community community, Node target)
    {
        var current = community.Social.CurrentTeam;
        if (current.I_Am_TeamLeader || current.I_Am_CoTeamLeader)
            community.Ui.Bubble.Show(new TeammateInvitePopUp(community), target, entrance: BubbleEntrance.Rise);
        else community.InviteFriends?.Invoke();
    }

    private TextButton NewButton(string words, Tint tint, string icon, Action invite) => Ui.SmallButton(Ui.Texts[words], () =>
    {
        // Hides this bubble before the action runs, so that it can't close something the action
        // has just opened.
        Ui.Bubble.HidePopUp();
        invite();
    }, tint, ButtonWidth, icon);

    private void OnButtonClick_GlobalInvite()
    {
        // Post starts the cooldown itself, and only after sending, so the blue button stays
        // available after a failure.
        if (community.CanActOnline()) community.Await(community.Invitations.Post(), Posted);
    }

    private void Posted(bool isPosted)
    {
        if (isPosted) community.GlobalChatButtonClick();
        else Ui.Toast(ToastMessage.Offline);
    }

    private void OnButtonClick_FriendsInvite() => community.InviteFriends?.Invoke();
}
