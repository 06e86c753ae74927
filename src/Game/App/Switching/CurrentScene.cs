using Dornapel.Game.Play;

namespace Dornapel.Game.App;

/// <summary>Where the player is. Whoever changes the scene says so here.</summary>
public sealed class CurrentScene
{
    public MyScenes Kind { get; private set; } = MyScenes.LevelScene;

    /// <summary>The level that is being played; null elsewhere.</summary>
    public MyCandyLevelMaster? Play { get; private set; }

    public void Show(MyScenes kind, MyCandyLevelMaster? play = null)
    {
        Kind = kind;
        Play = play;
    }
}
