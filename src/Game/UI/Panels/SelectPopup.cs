namespace Dornapel.Game.UI;

/// <summary>The popups of teams, chats and profiles, by which <see cref="PopupManager"/> knows them.</summary>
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
    ClearChatPopup = 21,
    EditTeam,
}
