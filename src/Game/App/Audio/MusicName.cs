namespace Dornapel.Game.App;

/// <summary>What the music is for. A win has the music of the level. <see cref="MusicPlan"/> knows the pieces.</summary>
public enum MusicName
{
    MainTheme,
    GameMusic,
    WinnigSound,
}
