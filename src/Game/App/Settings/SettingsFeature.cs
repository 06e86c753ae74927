namespace Dornapel.Game.App;

/// <summary>The settings, with the tiles that belong to no other feature.</summary>
public sealed class SettingsFeature : IFeature
{
    public void PlugInto(GameApp app)
    {
        var ui = app.Ui;
        var links = app.Links;
        var tiles = app.Sockets.SettingsTiles;
        app.Game.Globalvariables.IsChatEnabled = app.Settings.Chat;
        app.Doors.Lead(Door.Settings, closed =>
        {
            var panel = ui.Panels.OfType<MySettingPanelControlls>().FirstOrDefault() ?? ui.Open(new MySettingPanelControlls(app));
            panel.Closed += closed;
        });

        // Despite its name, OnButtonClick_Help opens the calendar.
        tiles.Add(new("Calendar", "Settings/Calendar", "ui/Calendar", OnButtonClick_Help)
        {
            IsShown = () => app.Doors.Has(Door.EventCalendar),
        }, SettingsOrder.Help);
        tiles.Add(new("DownloadAll", "Settings/DownloadAll", "shell/Sync", OnButtonClick_DownloadAll)
        {
            IsShown = () => app.Game.GameConfigManager.GetBoolConfiguration("ShowDownloadAll", false),
            IsStandIn = true,
        }, SettingsOrder.Help);
        tiles.Add(Policy("Privacy"), SettingsOrder.Terms);
        tiles.Add(Policy("Terms"), SettingsOrder.Terms);
        tiles.Add(new("Invite", "Settings/Invite", "shell/Friends", ui.InviteFriendsThroughNativeShare));
        tiles.Add(new("Follow", "Settings/Follow", "shell/Share", SocialClicked)
        {
            Tab = SettingsTab.Social,
            IsShown = () => SocialPanelController.HasAnyPage(links),
        }, SettingsOrder.Follow);

        // The page of the privacy policy includes the terms of use, so both tiles open it.
        SettingsTile Policy(string name) => new(name, $"Settings/{name}", $"shell/{name}", PrivacyPolicy)
        {
            IsShown = () => links.PrivaryPolicyLink is not null,
            IsStandIn = true,
        };

        void PrivacyPolicy() => links.Open(links.PrivaryPolicyLink);

        void SocialClicked() => ui.Open(new SocialPanelController(ui, links));

        void OnButtonClick_Help() => app.Doors.Open(Door.EventCalendar);

        // Online, there is nothing to do, because the game downloads by itself what it needs.
        void OnButtonClick_DownloadAll()
        {
            if (app.Game.InternetConnection.IsInternetOff) ui.ShowNoInternet();
        }
    }
}
