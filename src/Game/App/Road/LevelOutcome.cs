using Dornapel.Game.Levels;

namespace Dornapel.Game.App;

/// <summary>How one of the player's levels has ended.</summary>
/// <param name="Level">The one that was played. After a win the player's level is the next one already.</param>
/// <param name="IsFirstTry">Nothing was lost or left since the last win.</param>
public sealed record LevelOutcome(int Level, LevelResultType Result, int MovesLeft = 0, bool IsFirstTry = true, bool HasUsedBooster = false)
{
    public bool IsWon => Result == LevelResultType.Win;

    /// <summary>Given up, out of moves or in the middle.</summary>
    public bool IsLost => !IsWon;
}
