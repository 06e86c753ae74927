namespace Dornapel.Game.Home;

public enum StoryBoxType
{
    Default = 0,

    /// <summary>The text is shown as a letter, in spite of the name.</summary>
    Normal = 1,
}
