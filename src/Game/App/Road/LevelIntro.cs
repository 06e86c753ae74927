using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Shows something before a level's goals. With nothing to show it says at once that it is done.</summary>
/// <param name="life">Ends when it is done, or has taken too long: open panels with it.</param>
public delegate void LevelIntro(Life life, Action done);
