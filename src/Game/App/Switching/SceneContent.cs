using Dornapel.Game.Play;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>What a scene is made of. It is made behind the cover, and removed behind the next one.</summary>
/// <param name="Play">The level that is played in it; it ends with the view.</param>
public sealed record SceneContent(Node View, MyCandyLevelMaster? Play = null)
{
    /// <summary>The cover stays until this is so, but no longer than <see cref="SceneController.LongestWaitForScene"/>.</summary>
    public Func<bool> IsSceneReady { get; init; } = () => true;

    /// <summary>The cover lifts: the moment to start what the player should see from its beginning.</summary>
    public Action? Start { get; init; }
}
