namespace Dornapel.Game.App;

/// <summary>What the music is for. A win has the music of the level.</summary>
public enum MusicName
{
    MainTheme,
    GameMusic,
    WinnigSound,
}
