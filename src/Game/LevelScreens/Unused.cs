using Dornapel.Game.App;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.LevelScreens;

// Members that nothing calls. The rest of each class is in its own file.

public static partial class LevelDifficultyUtils
{
    /// <summary>Returns the difficulty of the level that is being played, or else of the player's next level.</summary>
    public static CandyLevelDifficulty GetActiveLevelDifficulty(this GameApp app) =>
        app.GetActiveLevelDifficulty(app.Scene.Kind == MyScenes.Match3Scene ? app.Levels.currentLevelNo : app.Game.MyDB.CurrentLevel);
}
