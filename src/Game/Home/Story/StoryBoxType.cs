namespace Dornapel.Game.Home;

public enum StoryBoxType
{
    Default = 0,

    /// <summary>A letter that somebody has written, in spite of the name.</summary>
    Normal = 1,
}
