using Dornapel.Game.Play;

namespace Dornapel.Game.App;

/// <summary>The scene that the player is in. Code that changes the scene must report it here.</summary>
public sealed class CurrentScene
{
    public MyScenes Kind { get; private set; } = MyScenes.LevelScene;

    /// <summary>The level that is being played, or null.</summary>
    public MyCandyLevelMaster? Play { get; private set; }

    public void NoteChange(MyScenes kind, MyCandyLevelMaster? play = null)
    {
        Kind = kind;
        Play = play;
    }
}
