using Dornapel.Game.App;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.LevelScreens;

// Given names that nothing calls. What the game does stands in each class's own file.

public static partial class LevelDifficultyUtils
{
    /// <summary>Of the level that is being played; anywhere else, of the player's next one.</summary>
    public static CandyLevelDifficulty GetActiveLevelDifficulty(this GameApp app) =>
        app.GetActiveLevelDifficulty(app.Scene.Kind == MyScenes.Match3Scene ? app.Levels.currentLevelNo : app.Game.MyDB.CurrentLevel);
}
