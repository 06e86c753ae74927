namespace Dornapel.Game.Foundation;

/// <summary>
/// Figures that several rooms share. If a file in assets/data has the same figure, the file's value counts, and the one here is only the
/// default.
/// </summary>
public sealed partial class Globalvariables
{
    /// <summary>The number of lives that a player can hold, unless something raises it for a while, as the season pass does.</summary>
    public const int DefaultMaxLives = 5;

    /// <summary>The server's rules have the same figure: <c>TeamClauses.TeamSize</c>.</summary>
    public const int PlacesInTeam = 30;

    public const int StartingGold = 500;
    public const int MaxPlayableLevel = 100;
    public const int PiggyBankCoinGainAmount = 100;
    public const int PiggyBankStorageCapacity = 5000;
    public const int PiggyBankUnlockLevel = 49;
    public const int ShowLanguagePanelBefore = 3; // the panel appears only before this level
    public const int StarterPackUnlockLevel = 5;
    public const int BoosterHarvestUnlockLevel = 11; // booster feast
    public const int SantaMissionUnlockLevel = 11; // task hunt
    public const int HenryFortume = 5; // the level that unlocks cook rush
    public const int SantaHatUnlockLevel = 25; // booster rush
    public const int SecreatHatUnlockLevel = 33; // secret cloche
    public const int RateUsShowAfterLevel = 6; // the level from which the player is asked for a rating
    public const int RateUsIntervelAmountLevel = 6; // the number of levels between two such requests
    public const int notificationShow = 5; // the level from which the player is asked to turn on notifications
    public const int StarLeagueLevelRequirement = 24; // chef league
    public const int ShowDailyRewardAfterLevel = 5;
    public const int ShowInStreakAfterLevel = 5; // win streak
    public const int EventsTabOpenLevel = 5;
    public const int DailyQuestUnlockLevel = 5;
    public const int LuckySpinUnlockLevel = 5;
    public const int OnlineRewardUnlocklevel = 5; // play time
    public const int ShowInboxButtonAfterLevel = 11;
    public const int TapBreakerUnlockLevel = 10;
    public const int CrossCutterUnlockLevel = 18;
    public const int GasBurstUnlockLevel = 20;
    public const int PowerGloveUnlockLevel = 16;
    public const int TNTAndKnifeUnlockLevel = 0;
    public const int FlyingWhiskUnlockLevel = 0;
    public const int MagicBowlUnlockLevel = 0;
    public const int MoreAppsVisibleAfterThisLevel = 10;
    public const string boosterClaimPopupTitleTextKey = "BoosterType.title.";
    public const string boosterClaimPopupInfoTextKey = "BoosterType.info.";

    public bool CheatAllowTimeChange { get; set; }

    /// <summary>The number of each pre-level booster that the player gets when it unlocks.</summary>
    public int FreeBoosterAmount { get; set; } = 3;

    /// <summary>The number of lives that the player can hold at the moment.</summary>
    public int CurrentMaxHeartStorage { get; set; } = DefaultMaxLives;

    public bool IsChatEnabled { get; set; } = true;

    /// <summary>The level from which the sides of the home screen are shaded.</summary>
    public int BlackFadeInHomeUnlockLevel { get; set; } = 13;

    /// <summary>The moves that a testers' tool adds.</summary>
    public int LevelEnterPopupExtraMove { get; set; } = 3;

    /// <summary>The moves that the player gets for an advertisement when few moves are left.</summary>
    public int ExtraMoveInMatch3Scene { get; set; } = 3;

    public int ExtraBoosterInMatch3SceneViaAd { get; set; } = 1;

    public int ExtraMoveInLevelStartExtraMovePopup { get; set; } = 3;

    /// <summary>The discount in the shop, in per cent.</summary>
    public int DiscountValue { get; set; }

    /// <summary>The time-out in seconds for fetching the trusted time when the game starts.</summary>
    public int ServerTimeInitializeWaitTime { get; set; } = 20;
}
