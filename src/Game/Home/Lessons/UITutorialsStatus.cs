using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Home;

/// <summary>The lessons of the home that the player has seen.</summary>
public sealed class UITutorialsStatus(SPrefs prefs)
{
    public const string isShowedDailyRewardHint = nameof(isShowedDailyRewardHint);
    public const string isShowedPiggyBankUnlockHint = nameof(isShowedPiggyBankUnlockHint);
    public const string isShowedLightningClashHint = nameof(isShowedLightningClashHint);

    /// <summary>All of these are stored, in this order.</summary>
    private static readonly string[] Flags =
    [
        isShowedDailyRewardHint, isShowedPiggyBankUnlockHint, "isShowedStarLeagueHint", "isShowedWeeklyEventHint",
        "isShowedSantaFortuneHint", "isShowedSantaHatHint", "isShowedSaleOfferHint", "isShowedCarraceHint", "isShowedBombFeverHint",
        "isShowedSpringSeasonHint", "isShowedTeamChestHint", "isShowedTeamTournamentHint", "isShowedCardCollectionHint",
        isShowedLightningClashHint, "isShowedEventTabUnlock",
    ];

    public bool Has(string flag) => Read().GetValueOrDefault(flag);

    public void Set(string flag)
    {
        var stored = Read();
        Save(name => name == flag || stored.GetValueOrDefault(name));
    }

    /// <summary>Forgets the lessons of the events that return from time to time.</summary>
    public void ClearTutorialStats()
    {
        var stored = Read();
        string[] recurring = ["SantaFortune", "Carrace", "BombFever", "SpringSeason", "TeamChest", "TeamTournament"];
        Save(name => stored.GetValueOrDefault(name) && !recurring.Any(lesson => name == $"isShowed{lesson}Hint"));
    }

    /// <summary>Stores a record without any seen lesson, if there is no record yet.</summary>
    public void EnsureStored()
    {
        if (Read().Count == 0) ResetKeys();
    }

    public void ResetKeys() => Save(_ => false);

    private void Save(Func<string, bool> isSet) => prefs.SetRecord(DBKeys.TutorialData, Flags.ToDictionary(name => name, isSet));

    private Dictionary<string, bool> Read() => prefs.GetRecord<Dictionary<string, bool>>(DBKeys.TutorialData) ?? [];
}
