/*
 * Gives callers one method for each signal that it covers, which hands its argument to that
 * signal's Raise. The call returns only after the listeners have run, one after another on the
 * caller's thread, so state that they read must be up to date beforehand. A failing listener is
 * logged by the signal, and its exception doesn't reach the caller. Nothing is remembered: code
 * that starts to listen later isn't told of earlier calls. onCurrencyChange and ShowToastMessage
 * have no method here and are raised on the signal itself.
 */
namespace Dornapel.Game.Foundation;

// The methods that raise the signals, in the order of Vexo_GameDelegates.cs.
public sealed partial class Vexo_GameDelegates
{
    /// <summary>
    /// GameDelegates exposes the same signal object, and its RaiseOnLevelStart ends here. Calling
    /// both would notify every listener twice. The same holds for RaiseOnLevelWin.
    /// </summary>
    public void RaiseOnLevelStart() => onLevelStart.Raise();
    public void RaiseOnLevelWin() => onLevelWin.Raise();
    public void RaiseOnLevelLose() => onLevelLose.Raise();
    public void RaiseOnLevelQuit() => onLevelQuit.Raise();
    public void RaiseOnLevelEnd() => onLevelEnd.Raise();
    /// <summary>
    /// Only announces the spending, and doesn't raise OnCoinUpdate. The count is positive, unlike
    /// the amount in onCurrencyChange: 30 coins spent are 30 here and -30 there.
    /// </summary>
    public void Raise_SpendCoin(int coins) => onCoinSpend.Raise(coins);
    public void Raise_OnCoinUpdate() => OnCoinUpdate.Raise();
    public void RaiseOnWelcomRewardCollected() => onWelcomRewardCollected.Raise();
    public void RaiseOnShopControllerInitializationFinish() => onShopControllerInitializationFinish.Raise();
    public void Raise_DailyQuestDataAdded() => OnDailyQuestDataAdded.Raise();
    /// <summary>
    /// Listeners get the event's own object, not a copy, so one that keeps it also sees later
    /// changes.
    /// </summary>
    public void Raise_OnEventDataUpdate(EventInfo info) => onEventUpdate.Raise(info);
    public void RaiseOnCharacterInfoDownloaded() => onCharacterInfoDownload.Raise();
    public void RaiseOnActiveAreaDownloadedEvent() => onActiveAreaDownloaded.Raise();
    public void RaiseOnAnyAreaDownloadedEvent() => onAnyAreaDownloaded.Raise();
    public void RaiseOnAnyAreaDownloadFailed() => onAnyAreaDownloadFailed.Raise();
    public void RaiseOnAreaDataUpdate() => onAreaDataUpdate.Raise();
    public void Raise_OnAreaInitialize() => onareaInitialize.Raise();
    public void Raise_AreaTaskCompleted() => onAreaTaskDone.Raise();
    public void Raise_AreaTaskAnimationEnd() => onAreaTaskAnimationEnd.Raise();
    public void RaiseOnAreaComplete(int nextArea) => onAreaComplete.Raise(nextArea);
    public void RaiseOnChangeTaskView(bool isOn) => onChangeTaskView.Raise(isOn);
    public void RaiseOnLogin() => onLogin.Raise();
    public void RaiseOnLogout() => onLogout.Raise();
    public void RaiseOnDeleteUserDataInvoke() => deleteUserDataInvoke.Raise();
    public void RaiseOnUserDataChanged() => onUserDataChaged.Raise();
    public void RaiseOnUserDataParsed() => onUserDataParsed.Raise();
    public void RaiseOnUserProfileChange() => onUserProfileChange.Raise();
    public void RaiseOnUserTeamDataChaged() => onUserTeamDataChaged.Raise();
    public void RaiseOnLeaderboardUserDataParsed() => onLeaderboardUserDataParsed.Raise();
    public void RaiseOnOnlineUsersCountChange() => onOnlineUsersCountChange.Raise();
    public void RaiseOnUpdateLeaderBoardUsers() => onUpdateLeaderBoardUsers.Raise();
    public void RaiseOnUpdateLeaderBoardTeams() => onUpdateLeaderBoardTeams.Raise();
    public void Raise_SendHeartHelp() => onSendHeartHelp.Raise();
    public void Raise_RequestHeartHelp() => onRequestHeartHelp.Raise();
    public void Raise_ChatStatusChanged() => onChatStatusChanged.Raise();
    /// <summary>
    /// The same id must go to Raise_OnPopupClose later, because it is all that a listener gets to
    /// match the two calls.
    /// </summary>
    public void Raise_OnPopupOpen(int popupInstanceId) => OnPopupOpen.Raise(popupInstanceId);
    public void Raise_OnPopupClose(int popupInstanceId) => OnPopupClose.Raise(popupInstanceId);
    public void Raise_OnFullScreenUIOpen() => OnFullScreenUIOpen.Raise();
    public void Raise_OnFullScreenUIClose() => OnFullScreenUIClose.Raise();
    public void Raise_OnShowMoreAppsPopup() => OnShowMoreAppsPopup.Raise();
    public void Raise_OnHideMoreAppsPopup() => OnHideMoreAppsPopup.Raise();
    public void Raise_OnMultiLanguageChange() => onMultiLanguageChange.Raise();
    public void Raise_OnCheatModuleActive(bool isOn) => onCheatModuleActive.Raise(isOn);
    public void Raise_WatchedAd() => onWatchedAd.Raise();
    public void RaiseOnAdsInitlized() => onAdsInitlized.Raise();
    public void Raise_OnRewardAdDisplay(WatchAdTypes placement) => onRewardAdShow.Raise(placement);
    public void Raise_OnBannerAdDisplay(bool isOn) => onBannerAdShow.Raise(isOn);
    public void Raise_OnBannerAdViewRefresh() => onBannerAdViewRefresh.Raise();
    public void Raise_OnRewardedAdLoaded(bool isLoaded) => onRewardedAdLoaded.Raise(isLoaded);
    /// <summary>
    /// The signal keeps no state, so a true needs a later false. Without it, a listener that tracks
    /// the value would go on as if the advertisement were still showing.
    /// </summary>
    public void Raise_OnAdHideShow(bool isShown) => onAdShow.Raise(isShown);
    public void Raise_OnAppOpenAdDisplay(bool isOn) => onAppOpenAdShow.Raise(isOn);
    public void RaiseOnCloudInitialized() => onCloudInitialized.Raise();
    public void RaiseOnCloudInitializedFailed() => onCloudInitializedFailed.Raise();
}
