namespace Dornapel.Game.PlayerData;

/// <summary>Storage keys for signing in and for the features with other players.</summary>
public static partial class TeamChatModuleCommonStringKeys
{
    // The times at which the player last asked for lives
    public const string AskHeart_Timer = nameof(AskHeart_Timer);
    public const string AskHeart_TimerPrivateChat = nameof(AskHeart_TimerPrivateChat);
    public const string AskHeart_TimerGlobalChat = nameof(AskHeart_TimerGlobalChat);

    // The teams in whose chats the player has asked for a life or got one
    public const string User_HeartRequestRoot = nameof(User_HeartRequestRoot);

    // The time at which the player last invited others to the team
    public const string User_InviteRequestRoot = nameof(User_InviteRequestRoot);

    public const string CurrentUser_TeamID = nameof(CurrentUser_TeamID);
    public const string IsLoggedIn = nameof(IsLoggedIn);

    // The type of the last sign-in, and its two values
    public const string WihchLoginType = nameof(WihchLoginType);
    public const string AppleLogin = nameof(AppleLogin);
    public const string GoogleLogin = nameof(GoogleLogin);
}
