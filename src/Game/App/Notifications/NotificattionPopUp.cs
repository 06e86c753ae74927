using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>
/// Asks after a win whether the game may remind the player, and pays for a yes. Whoever closes it is asked again on another day, but
/// nobody who has switched notices off. The switch alone decides whether they come.
/// </summary>
internal sealed class NotificattionPopUp(GameApp app, RewardList m_packData) : BaseLevelSceneStartAnimation
{
    private const string OpenKey = "GetNotificationOpenKey";
    private const string PutOffKey = "NotificationPutOffDay";
    public const string RewardKey = "GetNotificationRewardKey";

    private bool IsRewardGranted => Game.SPrefs.HasKey(RewardKey);

    private GameRoot Game => app.Game;

    private bool IsPutOff => Game.SPrefs.GetInt(PutOffKey) == Game.Days.Today.DayNumber;

    private bool isAllowed;

    /// <summary>A desktop that shows no notices is not worth the question.</summary>
    public void CheckNotificationAllowed() =>
        Game.Clocks.Mailbox.When(Game.Options.Outside.Notices.AreShown(), answer => isAllowed = answer.Result);

    public override bool CheckForAnimationPlay() =>
        isAllowed && app.SceneController.isWonLastLevel && Game.MyDB.CurrentLevel >= Globalvariables.notificationShow
            && app.Levels.IsAnyLeft && app.Settings.Notifications && !Game.SPrefs.GetBool(OpenKey) && !IsPutOff;

    public override void OnPlayAnimation(Action actionToCallOnAnimationOver) => NotificationPopupOPen(popup =>
        app.Ui.Rewards.PlayRewardChestAnimation(
            RewardGranted(popup.IsTurnedOn), actionToCallOnAnimationOver, app.Ui.Texts["Take your Reward"], isVisibleWatchAd: true));

    private void NotificationPopupOPen(Action<NotificationAllowPopup> closed)
    {
        var popup = new NotificationAllowPopup(app.Ui, IsRewardGranted ? null : m_packData);
        popup.Closed += () => closed(popup);
        app.Ui.Open(popup);
    }

    /// <summary>Null for who has put it off, and for a yes that was paid before.</summary>
    private Granted? RewardGranted(bool isTurnedOn)
    {
        Granted? granted = null;
        if (!isTurnedOn) Game.SPrefs.SetInt(PutOffKey, Game.Days.Today.DayNumber);
        else Game.SPrefs.InOneWrite(() =>
        {
            Game.SPrefs.SetBool(OpenKey, true);
            app.Settings.Notifications = true;
            granted = Game.Rewards.ClaimOnce(RewardKey, m_packData);
        });
        return granted;
    }
}
