using Dornapel.Game.Play;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The content of a scene. It is created and removed while a cover hides it.</summary>
/// <param name="Play">The level that is played in the scene. It ends with the view.</param>
public sealed record SceneContent(Node View, MyCandyLevelMaster? Play = null)
{
    /// <summary>
    /// Returns whether the scene can be shown. The cover waits for this, but at most for <see cref="SceneController.MaxSceneWait"/>
    /// seconds.
    /// </summary>
    public Func<bool> IsSceneReady { get; init; } = () => true;

    /// <summary>Called when the cover lifts. Animations that the player should see from the start begin here.</summary>
    public Action? Start { get; init; }
}
