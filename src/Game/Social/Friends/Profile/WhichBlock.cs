namespace Dornapel.Game.Social.Friends;

/// <summary>The kinds of choice in the profile editor.</summary>
public enum WhichBlock
{
    ProfileBlock,
    FrameBlock,
    AccountPicture,
}
