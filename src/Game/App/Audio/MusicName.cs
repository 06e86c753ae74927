namespace Dornapel.Game.App;

/// <summary>The occasions for music. A win keeps the music of the level. <see cref="MusicPlan"/> chooses the pieces.</summary>
public enum MusicName
{
    MainTheme,
    GameMusic,
    WinnigSound,
}
