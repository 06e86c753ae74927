/*
 * Builds the settings dialog and refills its whole content whenever the tab changes or the player
 * signs in or out. SetView picks the parts for the chosen tab, and these read the settings, doors
 * and tiles at that moment, so a tile plugged in later appears only at the next refill. Switches
 * write to PlayerSettings, while tiles and the sign-in button run what features have plugged into
 * the sockets and doors.
 */
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The settings on the home screen: switches, the account, and the tiles of other features.</summary>
public sealed class MySettingPanelControlls : Dialog
{
    private const float PanelWidth = 940;
    private const float TilesWidth = 824;
    /// <summary>
    /// The tile with this name gets its own row with a picture on the Social tab, and is left out
    /// of the grid on both tabs.
    /// </summary>
    private const string Invite = nameof(Invite);

    public Tabs Tabs { get; }

    private readonly GameApp app;
    /// <summary>
    /// The greatest content height so far, kept across refills and never lowered.
    /// </summary>
    private float tallest;

    public MySettingPanelControlls(GameApp app) : base(app.Ui, "", width: PanelWidth)
    {
        this.app = app;
        Name = "Settings";
        Content.Spacing = Gap.Small;
        Content.Padding = new(56, 62, 56, 60);
        Tabs = Content.Add(new Tabs(Stage, 760, Texts["Settings/General"], Texts["Settings/Social"])
        {
            Overlap = 22,
            Floats = true,
            Anchor = new(0.5f, 0),
            Pivot = new(0.5f, 1),
            Place = new(-24, 10),
        });
        Tabs.Opened += _ => ChangeTab();
        var header = Ui.Picture("shell/SettingsHeader");
        header.Add(new Ribbon(Ui, Texts["Settings/Title"], Theme) { Anchor = new(0.5f, 0.68f), MaxWidth = 680 });
        // Leaves room for the tabs between the panel and the header.
        SetFigure(header, hiddenHeight: -Tabs.Height);
        SetView();
        // Signing in or out changes the account button's caption and may change which tiles are
        // shown. SetView is called directly, not through ChangeTab, so the parts don't pop in
        // again.
        app.Game.Vexo_GameDelegates.onLogin.Listen(SetView, Life);
        app.Game.Vexo_GameDelegates.onLogout.Listen(SetView, Life);
    }

    private PlayerSettings Settings => app.Settings;

    /// <summary>
    /// The tabs are created in the order of the enum, so position 0 is General and 1 is Social.
    /// Reordering only one of the two would show the wrong content.
    /// </summary>
    private SettingsTab Tab => (SettingsTab)Tabs.Chosen;

    /// <summary>The tiles to show: one for each name, and a stand-in only if there is no other.</summary>
    private IEnumerable<SettingsTile> Tiles => app.Sockets.SettingsTiles.All
        .Where(tile => tile.IsShown()).GroupBy(tile => tile.Name).Select(same => same.MinBy(tile => tile.IsStandIn)!);

    protected override void Opened() => app.Analytics.CloudEvent.UIEvent(UiEvents.setting, SceneName.Home);

    private void ChangeTab()
    {
        SetView();
        PopInParts();
    }

    private void SetView()
    {
        Content.Refill(Tab == SettingsTab.General ? OnActivateSettingTab() : OnActivateSocialTab());
        // The panel never gets shorter, so that the tabs stay in place when the player changes between them.
        tallest = Math.Max(tallest, Content.Height);
        // The space below makes up the difference: if the tallest content was 1200 and this one is
        // 1000, it is 200 more than Gap.Medium. The height has to be read after the refill.
        Below.MinSize = new(0, Gap.Medium + tallest - Content.Height);
    }

    private Node?[] OnActivateSettingTab() =>
    [
        Ui.SwitchRow("Music", Ui.SignOnDisc("ui/Music"), Texts["Settings/Music"], Settings.Music, OnButtonClick_MusicToggle),
        Ui.SwitchRow("Sound", Ui.SignOnDisc("ui/Sound"), Texts["Settings/Sound"], Settings.Sound, OnButtonClick_SoundToggle),
        Switch("Hints", "shell/Hint", Settings.Hints, OnButtonClick_HintToggle),
        Switch("Notifications", "shell/Bell", Settings.Notifications, OnButtonClick_NotificationToggle),
        app.Doors.Has(Door.SignIn) ? SignInButton() : null,
        TileGrid(),
        new SetApplicationVersion(Ui),
    ];

    /// <summary>
    /// The invitation is looked up by name alone, so it appears here although its tile leaves Tab
    /// at General.
    /// </summary>
    private Node?[] OnActivateSocialTab() =>
    [
        Tiles.FirstOrDefault(tile => tile.Name == Invite) is { } invite ? Invitation(invite) : null,
        Switch("Chat", "ui/Chat", Settings.Chat, OnButtonClick_Chat),
        TileGrid(),
        app.LiveSupportButton(),
    ];

    private void OnButtonClick_MusicToggle(bool isOn) => Settings.Music = isOn;

    private void OnButtonClick_SoundToggle(bool isOn) => Settings.Sound = isOn;

    private void OnButtonClick_HintToggle(bool isOn)
    {
        app.Game.Log.Debug($"Hint Value {(isOn ? 1 : 0)}");
        Settings.Hints = isOn;
    }

    private void OnButtonClick_NotificationToggle(bool isOn) => Settings.Notifications = isOn;

    private void OnButtonClick_Chat(bool isOn) => Settings.Chat = isOn;

    private void LoginBtnClick() => app.Doors.Open(Door.SignIn);

    /// <summary>
    /// The name is both the control's name and the end of its text key, so "Chat" is captioned by
    /// "Settings/Chat".
    /// </summary>
    private Row Switch(string name, string icon, bool isOn, Action<bool> switched) =>
        Ui.SwitchRow(name, Ui.Picture(icon, 100), Texts[$"Settings/{name}"], isOn, switched);

    private TextButton SignInButton()
    {
        var id = app.Game.SPrefs.GetString(DBKeys.UserUniqueIDForDataSave);
        // The button leads to the same door either way; only the caption depends on being signed
        // in.
        var caption = app.Game.GameUtilities.IsLoggedIn ? Texts["Settings/Id", ("id", id)] : Texts["Save Progress"];
        var button = new TextButton(Stage, Tint.Green, caption, 700, 140, Ui.Art["shell/Account"]) { Name = "SignIn" };
        button.Pressed += LoginBtnClick;
        return button;
    }

    private Row? TileGrid()
    {
        var tiles = Tiles.Where(tile => tile.Tab == Tab && tile.Name != Invite).ToList();
        if (tiles.Count == 0) return null;
        // Four tiles look better as two and two than as three and one.
        var perLine = tiles.Count == 4 ? 2 : Math.Min(tiles.Count, 3);
        // Solves n * width + (n - 1) * gap = TilesWidth for the width. With two tiles per line and
        // a gap of 20, that is 844 / 2 - 20 = 402, and 402 + 20 + 402 gives 824 again.
        var width = (TilesWidth + Gap.Small) / perLine - Gap.Small;
        return new(Gap.Small, tiles.Select(tile => Ui.MenuTile(tile.Name, tile.Picture, Texts[tile.Text], tile.Open, width)))
        {
            MaxPerLine = perLine,
        };
    }

    private Row Invitation(SettingsTile invite)
    {
        var button = Ui.Button(Texts[invite.Text], invite.Open, Tint.Green, 420, invite.Picture);
        var words = new Column(Gap.Small, Ui.Text(Texts["Settings/Friends"]), button) { FillsWidth = true, Padding = new(0, Gap.Medium) };
        return new(Gap.None, Ui.Picture("characters/BakerHappy", 340), words)
        {
            Fill = Colour.Of("#d9f1fd"),
            Border = Colour.Of("#a5d8f3"),
            Corner = 32,
            Gravity = Gravity.Bottom,
            Padding = new(Gap.Tiny, 0, Gap.Medium, 2),
            FillsWidth = true,
        };
    }
}
