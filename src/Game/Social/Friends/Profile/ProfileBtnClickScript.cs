/*
 * Handles a press on the player's own profile button. OnClick turns away a player who isn't signed
 * in; otherwise LoadAndOpen waits for the friends' data and then opens the panel, filled with the
 * player's record.
 */
using Dornapel.Game.App;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends;

/// <summary>Opens the player's own profile as soon as their friends are loaded.</summary>
public sealed class ProfileBtnClickScript(Playmates playmates, Vexo_PlayerStatsUpdater stats)
{
    private Ui Ui => playmates.Ui;

    public void OnClick(Action? closed = null)
    {
        if (playmates.Social.PlayerId is null) Ui.Toast("Login To Edit Your Profile !");
        else LoadAndOpen(closed);
    }

    private void LoadAndOpen(Action? closed)
    {
        // The scene is checked after the wait, because the player may have left the level scene
        // meanwhile; then nothing opens.
        playmates.Community.Await(playmates.Manager.InitializeGameFriendsManagerData(), isLoaded =>
        {
            if (!isLoaded) Ui.Toast(ToastMessage.Offline);
            else if (playmates.Community.App.Scene.Kind == MyScenes.LevelScene)
                Ui.PopupManager.WhichPopupOn<Vexo_ProfilePanelController>(SelectPopup.AboutUserPopup, isOffOtherPopup: false, Show);
        }, "Loading Players...");

        void Show(Vexo_ProfilePanelController panel)
        {
            // Runs before SetData, so that the panel is filled after the check of the stats. The
            // "closed" callback is attached only here, so it isn't called if the panel never
            // opens.
            stats.CheckIfUpdateCurrentUserStats();
            panel.SetData(playmates.Community.Me);
            panel.Closed += closed;
        }
    }
}
