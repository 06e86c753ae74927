using Dornapel.Game.Levels;

namespace Dornapel.Game.App;

/// <summary>The result of a level.</summary>
/// <param name="Level">The level that was played. After a win, the player's current level is already the next one.</param>
/// <param name="IsFirstTry">Whether no level was lost or left since the last win.</param>
public sealed record LevelOutcome(int Level, LevelResultType Result, int MovesLeft = 0, bool IsFirstTry = true, bool HasUsedBooster = false)
{
    public bool IsWon => Result == LevelResultType.Win;

    /// <summary>Whether the level was lost or left, for whatever reason.</summary>
    public bool IsLost => !IsWon;
}
