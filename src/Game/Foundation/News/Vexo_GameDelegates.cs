using Dornapel.Platform.Logging;

namespace Dornapel.Game.Foundation;

/// <summary>Signals between rooms of the game that don't know each other.</summary>
public sealed partial class Vexo_GameDelegates(Log log)
{
    // The level
    public Signal onLevelStart { get; } = new(log);
    public Signal onLevelWin { get; } = new(log);
    public Signal onLevelLose { get; } = new(log);
    public Signal onLevelQuit { get; } = new(log);
    public Signal onLevelEnd { get; } = new(log);

    // Stocks and rewards
    /// <summary>The kind and the amount that the player got. The amount is negative if they spent it.</summary>
    public Signal<RewardDataType> onCurrencyChange { get; } = new(log);
    /// <summary>The number of coins that the player has spent.</summary>
    public Signal<int> onCoinSpend { get; } = new(log);
    public Signal OnCoinUpdate { get; } = new(log);
    public Signal onWelcomRewardCollected { get; } = new(log);
    public Signal onShopControllerInitializationFinish { get; } = new(log);
    public Signal OnDailyQuestDataAdded { get; } = new(log);
    /// <summary>The new state of an event, for the inbox.</summary>
    public Signal<EventInfo> onEventUpdate { get; } = new(log);

    // The home
    public Signal onCharacterInfoDownload { get; } = new(log);
    public Signal onActiveAreaDownloaded { get; } = new(log);
    public Signal onAnyAreaDownloaded { get; } = new(log);
    public Signal onAnyAreaDownloadFailed { get; } = new(log);
    /// <summary>The stored state of the rooms was changed by something other than the home.</summary>
    public Signal onAreaDataUpdate { get; } = new(log);
    public Signal onareaInitialize { get; } = new(log);
    public Signal onAreaTaskDone { get; } = new(log);
    public Signal onAreaTaskAnimationEnd { get; } = new(log);
    /// <summary>A room is finished. The value is the number of the next one.</summary>
    public Signal<int> onAreaComplete { get; } = new(log);
    /// <summary>Whether the panel of tasks is open now.</summary>
    public Signal<bool> onChangeTaskView { get; } = new(log);

    // Accounts and other players
    public Signal onLogin { get; } = new(log);
    public Signal onLogout { get; } = new(log);
    public Signal deleteUserDataInvoke { get; } = new(log);
    public Signal onUserDataChaged { get; } = new(log);
    public Signal onUserDataParsed { get; } = new(log);
    public Signal onUserProfileChange { get; } = new(log);
    public Signal onUserTeamDataChaged { get; } = new(log);
    public Signal onLeaderboardUserDataParsed { get; } = new(log);
    public Signal onOnlineUsersCountChange { get; } = new(log);
    public Signal onUpdateLeaderBoardUsers { get; } = new(log);
    public Signal onUpdateLeaderBoardTeams { get; } = new(log);
    public Signal onSendHeartHelp { get; } = new(log);
    public Signal onRequestHeartHelp { get; } = new(log);
    public Signal onChatStatusChanged { get; } = new(log);

    // Screens
    /// <summary>A message to show the player for a moment. It is in English, and the screen translates it.</summary>
    public Signal<string> ShowToastMessage { get; } = new(log);
    /// <summary>The id that the popup got when it opened.</summary>
    public Signal<int> OnPopupOpen { get; } = new(log);
    /// <summary>The id that the popup got when it opened.</summary>
    public Signal<int> OnPopupClose { get; } = new(log);
    public Signal OnFullScreenUIOpen { get; } = new(log);
    public Signal OnFullScreenUIClose { get; } = new(log);
    public Signal OnShowMoreAppsPopup { get; } = new(log);
    public Signal OnHideMoreAppsPopup { get; } = new(log);
    public Signal onMultiLanguageChange { get; } = new(log);
    /// <summary>Whether the tester's tools are open now.</summary>
    public Signal<bool> onCheatModuleActive { get; } = new(log);

    // Advertisements
    public Signal onWatchedAd { get; } = new(log);
    public Signal onAdsInitlized { get; } = new(log);
    /// <summary>A rewarded advertisement has closed. The value is the place where the player asked for it.</summary>
    public Signal<WatchAdTypes> onRewardAdShow { get; } = new(log);
    /// <summary>The banner has appeared. The value is always true.</summary>
    public Signal<bool> onBannerAdShow { get; } = new(log);
    public Signal onBannerAdViewRefresh { get; } = new(log);
    public Signal<bool> onRewardedAdLoaded { get; } = new(log);
    /// <summary>Whether a rewarded advertisement or an interstitial is on the screen now.</summary>
    public Signal<bool> onAdShow { get; } = new(log);
    /// <summary>An advertisement for a returning player has appeared. The value is always true.</summary>
    public Signal<bool> onAppOpenAdShow { get; } = new(log);

    // Online services
    public Signal onCloudInitialized { get; } = new(log);
    public Signal onCloudInitializedFailed { get; } = new(log);
}
