namespace Dornapel.Game.Home;

public enum StoryBoxType
{
    Default = 0,

    /// <summary>A letter.</summary>
    Normal = 1,
}
