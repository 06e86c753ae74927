using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Shows something before a level's goals. Calls <paramref name="done"/> at once if there is nothing to show.</summary>
/// <param name="life">Ends when the intro is done or has taken too long, and closes the panels that were opened with it.</param>
public delegate void LevelIntro(Life life, Action done);
