namespace Dornapel.Game.UI;

/// <summary>The kinds of popups that <see cref="PopupManager"/> opens.</summary>
public enum SelectPopup
{
    ChangeTeamPopup,
    CreateTeamPopup,
    MyTeamPopup,
    TopTeamsPopup,
    TopPlayersPopup,
    EditProfilePopup,
    ChatPopup,
    FindTeamPopup,
    InfoPopup,
    ChooseStickerPopup,
    AboutJoinTeamPopup,
    AboutLeaveTeamPopup,
    TeamBadgePopup,
    LeaveTeamPopup,
    LoginPopup,
    AboutUserPopup,
    ExitPopup,
    InboxPopup,
    InternetConnetionPopup,
    None,
    // No kind has the number 20.
    ClearChatPopup = 21,
    EditTeam,
}
