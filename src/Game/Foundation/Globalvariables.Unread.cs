namespace Dornapel.Game.Foundation;

/// <content>
/// Figures that nothing reads: changing them has no effect. The game's rules use others. The size of a team, for example, is
/// <see cref="PlacesInTeam"/>.
/// </content>
public sealed partial class Globalvariables
{
    public const int AutoOpenPlayPopupBefore = 6;
    public const int CoinRewardBomb = 1;
    public const int CoinRewardChest = 1;
    public const int CoinRewardMoneyBank = 1;
    public const int CoinRewardMultiColor = 1;
    public const int CoinRewardPropeller = 1;
    public const int CoinRewardRocket = 1;
    public const int ContinuousPlayLevelUntil = 5;
    public const int HardLevelGap = 5;
    public const int MaxAllowedPlayersInTeam = 50;
    public const int MaxTeamRequestLives = 15;
    public const int SaleOfferOpenLevel = 13;
    public const int ShowHardLevelAfter = 20;
    public const int ShowMinigameButtonAfterLevel = 5;
    public const int ShowSkipAfterLevel = 3;
    public const int TryAgainCoinsCost = 10;
    public const int WaitBetweenCommand = 20;

    public bool ContinuousPlayStatus { get; set; }
    public bool ShowOldOutOfMovesPanel { get; set; }
    public bool ShowPlayPopupConfigValue { get; set; } = true;
    public bool NoExitConfigStatus { get; set; } = true;
    public bool ShowNotificationRemoteValue { get; set; }
}
