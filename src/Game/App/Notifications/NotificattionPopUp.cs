using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>
/// Asks after a win whether the game may show reminders, and rewards the player for agreeing. A player who closes the panel is asked
/// again on another day. A player who has switched notifications off isn't asked at all.
/// </summary>
internal sealed class NotificattionPopUp(GameApp app, RewardList m_packData) : BaseLevelSceneStartAnimation
{
    private const string AgreedKey = "GetNotificationOpenKey";
    private const string PutOffKey = "NotificationPutOffDay";
    public const string RewardKey = "GetNotificationRewardKey";

    private bool IsRewardGranted => Game.SPrefs.HasKey(RewardKey);

    private GameRoot Game => app.Game;

    private bool IsPutOff => Game.SPrefs.GetInt(PutOffKey) == Game.Days.Today.DayNumber;

    private bool isAllowed;

    /// <summary>Checks whether the desktop shows notifications. If it doesn't, the player isn't asked.</summary>
    public void CheckNotificationAllowed() =>
        Game.Clocks.Mailbox.When(Game.Options.Outside.Notices.AreShown(), answer => isAllowed = answer.Result);

    public override bool CheckForAnimationPlay() =>
        isAllowed && app.SceneController.isWonLastLevel && Game.MyDB.CurrentLevel >= Globalvariables.notificationShow
            && app.Levels.IsAnyLeft && app.Settings.Notifications && !Game.SPrefs.GetBool(AgreedKey) && !IsPutOff;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) => NotificationPopupOPen(closed: popup =>
    {
        // This stores the answer, too.
        var granted = RewardGranted(popup.IsTurnedOn);
        app.Ui.Rewards.PlayRewardChestAnimation(
            granted, actionToCallOnAnimationOver, app.Ui.Texts["Take your Reward"], isVisibleWatchAd: true);
    });

    private void NotificationPopupOPen(Action<NotificationAllowPopup> closed)
    {
        var popup = new NotificationAllowPopup(app.Ui, IsRewardGranted ? null : m_packData);
        popup.Closed += () => closed(popup);
        app.Ui.Open(popup);
    }

    /// <summary>Stores the player's answer. If it is yes, also pays the reward, but only once.</summary>
    /// <returns>Null if nothing was paid.</returns>
    private Granted? RewardGranted(bool isTurnedOn)
    {
        if (!isTurnedOn)
        {
            Game.SPrefs.SetInt(PutOffKey, Game.Days.Today.DayNumber);
            return null;
        }

        Granted? granted = null;
        Game.SPrefs.InOneWrite(() =>
        {
            Game.SPrefs.SetBool(AgreedKey, true);
            // Notifications are on by default. This stores that the player wants them.
            app.Settings.Notifications = true;
            granted = Game.Rewards.ClaimOnce(RewardKey, m_packData);
        });
        return granted;
    }
}
