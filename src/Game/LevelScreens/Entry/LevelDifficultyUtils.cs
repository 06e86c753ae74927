using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels.Data;

namespace Dornapel.Game.LevelScreens;

public static class LevelDifficultyUtils
{
    /// <summary>Of the level that is being played; anywhere else, of the player's next one.</summary>
    public static CandyLevelDifficulty GetActiveLevelDifficulty(this GameApp app) =>
        app.GetActiveLevelDifficulty(app.Scene.Kind == MyScenes.Match3Scene ? app.Levels.currentLevelNo : app.Game.MyDB.CurrentLevel);

    public static CandyLevelDifficulty GetActiveLevelDifficulty(this GameApp app, int level) =>
        app.Levels.GetLevelDifficulty(Math.Min(level, Globalvariables.MaxPlayableLevel));
}
