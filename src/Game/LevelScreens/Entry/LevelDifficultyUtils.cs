/*
 * Looks up a level's difficulty, answering for numbers above Globalvariables.MaxPlayableLevel with
 * the difficulty of that highest playable level.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.LevelScreens;

public static partial class LevelDifficultyUtils
{
    public static CandyLevelDifficulty GetActiveLevelDifficulty(this GameApp app, int level) =>
        app.Levels.GetLevelDifficulty(Math.Min(level, Globalvariables.MaxPlayableLevel));
}
