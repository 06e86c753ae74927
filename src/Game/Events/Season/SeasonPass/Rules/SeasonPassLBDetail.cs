namespace Dornapel.Game.Events.Season;

/// <summary>A player's standing in a pass.</summary>
/// <param name="seasonPassLevel">The last step that the player has reached.</param>
/// <param name="seasonPassCompleteTime">Null until the player has reached every step.</param>
public sealed partial record SeasonPassLBDetail(string seasonPassActiveID, int seasonPassLevel, string? seasonPassCompleteTime);
