namespace Dornapel.Game.App;

/// <summary>The occasions for music. <see cref="MusicPlan"/> chooses the pieces.</summary>
public enum MusicName
{
    MainTheme,
    GameMusic,

    /// <summary>A win. The level's music goes on.</summary>
    WinnigSound,
}
