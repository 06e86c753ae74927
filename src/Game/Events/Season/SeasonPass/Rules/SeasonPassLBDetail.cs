namespace Dornapel.Game.Events.Season;

/// <summary>A player's standing in a pass.</summary>
/// <param name="seasonPassLevel">The last step that he has reached.</param>
/// <param name="seasonPassCompleteTime">Null until he has reached them all.</param>
public sealed partial record SeasonPassLBDetail(string seasonPassActiveID, int seasonPassLevel, string? seasonPassCompleteTime);
