using Dornapel.Platform.Storage;

namespace Dornapel.Game.Events.Season;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial record SeasonPassLBDetail
{
    /// <summary>Returns null if the text isn't a valid record.</summary>
    public static SeasonPassLBDetail? PasrseSeasonPassLBDetail(string? json) => JsonForms.Plain.Read<SeasonPassLBDetail>(json);
}
