/*
 * Adds a settings tile that leads to the maker's other games, and ties two signals to opening and
 * closing their popup. A press on the tile leads to the maker's page, an offline toast or the show
 * signal, whose listener opens the popup. The popups share one MoreAppsList, so its downloads
 * outlast each of them.
 */
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Outside;

namespace Dornapel.Game.App;

/// <summary>
/// Shows a list of the maker's other games. In the first levels, or without a list in settings.json, the maker's page opens instead.
/// </summary>
public sealed class MoreAppsFeature : IFeature
{
    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        var ui = app.Ui;
        var links = app.Links;
        var list = links.Read("MoreAppsList") is { } address ? new MoreAppsList(ui, address) : null;
        app.Sockets.SettingsTiles.Add(new("MoreApps", "MoreApps/Title", "shell/Globe", OnMoreAppButtonClick)
        {
            Tab = SettingsTab.Social,
            IsShown = () => CanShowList() || links.MoreAppsLink is not null,
        }, SettingsOrder.MoreApps);
        game.Vexo_GameDelegates.OnShowMoreAppsPopup.Listen(OnPopupOpen, app.Life);
        game.Vexo_GameDelegates.OnHideMoreAppsPopup.Listen(() => Popup()?.Close(), app.Life);

        // Worked out at each call, since the player's level can pass the limit while the game
        // runs.
        bool CanShowList() => list is not null && game.MyDB.CurrentLevel >= Globalvariables.MoreAppsVisibleAfterThisLevel;

        Vexo_MoreAppsPopup? Popup() => ui.Panels.OfType<Vexo_MoreAppsPopup>().FirstOrDefault();

        void OnMoreAppButtonClick()
        {
            app.Analytics.CloudEvent.UIEvent(UiEvents.moreApps, SceneName.Home);
            if (!CanShowList()) links.Open(links.MoreAppsLink);
            else if (game.InternetConnection.IsInternetOff) ui.Toast(ToastMessage.Offline);
            else game.Vexo_GameDelegates.Raise_OnShowMoreAppsPopup();
        }

        void OnPopupOpen()
        {
            // A second signal while the popup is open does nothing. The level isn't checked here,
            // only by the tile.
            if (list is not null && Popup() is null) ui.Open(new Vexo_MoreAppsPopup(ui, list, OnIconClick));
        }

        // After a prefix the package name is escaped, so "jam & co" becomes "jam%20%26%20co".
        // Without a prefix, a name that doesn't parse as an address falls back to the maker's
        // page.
        void OnIconClick(AppData other)
        {
            // Without MoreAppsPage, the package name must be an address.
            var page = links.Read("MoreAppsPage") is { } prefix
                ? WebAddress.Parse(prefix.OriginalString + Uri.EscapeDataString(other.package_name))
                : WebAddress.Parse(other.package_name) ?? links.MoreAppsLink;
            links.Open(page);
        }
    }
}
