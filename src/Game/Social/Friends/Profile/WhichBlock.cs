namespace Dornapel.Game.Social.Friends;

/// <summary>What a choice in the editor of the profile is.</summary>
public enum WhichBlock
{
    ProfileBlock,
    FrameBlock,
    AccountPicture,
}
