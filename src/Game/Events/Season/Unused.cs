using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Season;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial record SeasonPassLBDetail
{
    /// <summary>Null for a text that is none.</summary>
    public static SeasonPassLBDetail? PasrseSeasonPassLBDetail(string? json) => JsonForms.Plain.Read<SeasonPassLBDetail>(json);
}
