using Dornapel.Game.Play;

namespace Dornapel.Game.App;

/// <summary>Where the player is. Whoever changes the scene says so here.</summary>
public sealed class CurrentScene
{
    public SceneKind Kind { get; private set; } = SceneKind.Home;

    /// <summary>The level that is being played; null elsewhere.</summary>
    public MyCandyLevelMaster? Play { get; private set; }

    public void Show(SceneKind kind, MyCandyLevelMaster? play = null) => (Kind, Play) = (kind, play);
}
