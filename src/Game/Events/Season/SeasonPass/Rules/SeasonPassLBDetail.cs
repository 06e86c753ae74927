using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Season;

/// <summary>A player's standing in a pass.</summary>
/// <param name="seasonPassLevel">The last step that he has reached.</param>
/// <param name="seasonPassCompleteTime">Null until he has reached them all.</param>
public sealed record SeasonPassLBDetail(string seasonPassActiveID, int seasonPassLevel, string? seasonPassCompleteTime)
{
    /// <summary>Null for a text that is none.</summary>
    public static SeasonPassLBDetail? PasrseSeasonPassLBDetail(string? json) => JsonForms.Plain.Read<SeasonPassLBDetail>(json);
}
