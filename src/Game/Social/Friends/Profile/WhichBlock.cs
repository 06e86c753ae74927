namespace Dornapel.Game.Social.Friends;

/// <summary>The kinds of choice in the profile editor.</summary>
public enum WhichBlock
{
    /// <summary>An avatar from the game's own pictures.</summary>
    ProfileBlock,

    FrameBlock,
    AccountPicture,
}
