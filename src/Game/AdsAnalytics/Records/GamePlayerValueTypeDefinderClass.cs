using Dornapel.Game.PlayerData;

namespace Dornapel.Game.AdsAnalytics;

/// <summary>Finds the player's kind. Kinds are numbered from 1, and the player keeps the lowest number that they ever had.</summary>
public sealed class GamePlayerValueTypeDefinderClass(SPrefs prefs, Analytics analytics)
{
    private const string Key = "LastSavedCategory_GamePlayerValueType";

    public int LastSavedCategory => prefs.GetInt(Key, int.MaxValue);

    private IReadOnlyList<GamePlayerValueTypeDataClass> Kinds => analytics.Figures.gamePlayerValueTypeDataClasses;

    public void CalculatePlayerTypeIndex()
    {
        var player = analytics.Experience;
        var record = player.playerLevelExperienceData;
        var kindsBeforeFirstMatch = Kinds.TakeWhile(kind =>
            !kind.DoesSatisfyCondition(record, player.numberOfAdsWatched, player.InGamePlayTimeMinutes));
        var number = kindsBeforeFirstMatch.Count() + 1;
        if (number <= Kinds.Count && number < LastSavedCategory) prefs.SetInt(Key, number);
    }

    /// <summary>The number of the kind, counted from 1; 0 for a player of no kind.</summary>
    public int GetPlayerTypeIndex()
    {
        CalculatePlayerTypeIndex();
        return LastSavedCategory >= 1 && LastSavedCategory <= Kinds.Count ? LastSavedCategory : 0;
    }

    public void ClearLastSavedCategory() => prefs.DeleteKey(Key);
}
