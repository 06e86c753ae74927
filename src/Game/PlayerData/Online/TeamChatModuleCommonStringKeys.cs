namespace Dornapel.Game.PlayerData;

/// <summary>Keys of the store, and their first values, that signing in and the features with other players share.</summary>
public static class TeamChatModuleCommonStringKeys
{
    // When the player last asked for lives, or for team mates
    public const string AskHeart_Timer = nameof(AskHeart_Timer);
    public const string AskHeart_TimerPrivateChat = nameof(AskHeart_TimerPrivateChat);
    public const string AskHeart_TimerGlobalChat = nameof(AskHeart_TimerGlobalChat);
    public const string AskTeamMate_TimerGlobalChat = nameof(AskTeamMate_TimerGlobalChat);

    public const string User_Heart = DBKeys.LifeStorage;
    public const string User_Coins = DBKeys.CoinsStorage;
    public const string User_Diamonds = "GameTotalDiamonds";
    public const string Login_State = nameof(Login_State);
    public const string User_ReachLevel = nameof(User_ReachLevel);
    public const string User_ReachTrophies = nameof(User_ReachTrophies);
    public const string User_HeartRequestRoot = nameof(User_HeartRequestRoot);
    public const string User_InviteRequestRoot = nameof(User_InviteRequestRoot);
    public const string OfflineStoredUsers = nameof(OfflineStoredUsers);
    public const string OfflineStoredTeams = nameof(OfflineStoredTeams);

    public const int Default_Heart = 5;
    public const int Default_Coins = 100;
    public const int Default_Diamonds = 0;
    public const int Default_ReachLevel = 10;
    public const int Default_Trophies = 0;

    public const string CurrentUser_TeamID = nameof(CurrentUser_TeamID);
    public const string IsLoggedIn = nameof(IsLoggedIn);

    // The kind of the last sign-in, and its two values
    public const string WihchLoginType = nameof(WihchLoginType);
    public const string AppleLogin = nameof(AppleLogin);
    public const string GoogleLogin = nameof(GoogleLogin);
}
