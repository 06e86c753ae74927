using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams;

/// <summary>The tab with the team's chat. Players who turn out to have no team are led to creating one.</summary>
public sealed class ChatTeamPanel : ChatPanel
{
    public ChatTeamPanel(Community community, TeamChat chat) : base(community, chat, Theme.Teal)
    {
        chat.Helped.Listen(granted =>
        {
            Ui.Toast(Ui.Texts["Chat/Helped", ("coins", granted.Rewards[0].Amount)]);
            Ui.Rewards.FlyToCounters(granted, BusyButton);
        }, Life);
        chat.GiftClaimed.Listen(granted => Ui.Rewards.PlayRewardCollectAnimation(granted, BusyButton, hasBackdrop: true), Life);
        Social.CurrentTeam_ChatManager.ListenMyTeamChat(Social.CurrentUser.User.TeamID);
    }

    protected override void Refused(string reason)
    {
        if (reason == TeamChat.NoMember) Ui.PopupManager.WhichPopupOn(SelectPopup.CreateTeamPopup, isOffOtherPopup: false);
    }
}
