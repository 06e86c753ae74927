namespace Dornapel.Game.Social.Data;

/// <summary>The chat in which a life was given.</summary>
public enum HeartHelpSourceChat
{
    TEAM_CHAT,
    PLAYMATE_PRIVATE_CHAT,
    GLOBAL_CHAT,
}
