namespace Dornapel.Game.App;

/// <summary>A condition that should be met before a scene is shown, but that the game can do without.</summary>
/// <param name="Name">The name in the log, for example "the room".</param>
/// <param name="MaxSeconds">The time-out in seconds, after which the game continues.</param>
public sealed record SceneWait(MyScenes Kind, string Name, Func<bool> IsOver, double MaxSeconds = 5);
