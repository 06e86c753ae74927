namespace Dornapel.Game.App;

/// <summary>Something that a scene should not be shown without, but can be.</summary>
/// <param name="Name">For the log, as in "the room".</param>
/// <param name="Longest">After so many seconds the game goes on all the same.</param>
public sealed record SceneWait(MyScenes Kind, string Name, Func<bool> IsOver, double Longest = 5);
