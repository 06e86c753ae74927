using System.Text.Json;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App.Scenes;

/// <summary>
/// A small scene for the settings and the screens behind them. Each link leads to <see cref="Site"/> plus the link's name.
/// </summary>
public abstract class ShellScene : AppScene
{
    protected const string Site = "https://bakery.example/";

    private static readonly string[] Links =
    [
        "StoreLink", "LiveSupportLink", "PrivaryPolicyLink", "PageLink", "PhotosLink", "VideosLink", "NewsLink",
        "MoreAppsList", "MoreAppsPage",
    ];

    /// <summary>Replaces the browser, the notifications and the downloads.</summary>
    protected FakeOutside Outside { get; } = new();

    protected override GameOptions ChangeOptions(GameOptions usual) => usual with
    {
        Outside = Outside.World,
        ReadData = name => name == "settings.json"
            ? JsonSerializer.Serialize(Links.ToDictionary(link => link, link => Site + link))
            : usual.ReadData(name),
    };

    protected void PlugAll()
    {
        // The screens behind these doors belong to later rooms. Here, each counts as closed at once.
        App.Doors.Lead(Door.SignIn, closed => closed());
        App.Doors.Lead(Door.EventCalendar, closed => closed());
        // The list of other apps is available from this level on.
        Game.SPrefs.SetInt(DBKeys.Level, Globalvariables.MoreAppsVisibleAfterThisLevel);
        IFeature[] features = [new LanguageFeature(), new HelpFeature(), new SettingsFeature(), new RatingFeature(), new MoreAppsFeature()];
        foreach (var feature in features) App.Plug(feature);
    }

    /// <summary>Clicks the control with this name or text on the panel in front.</summary>
    protected void Press(string name) => Click(
        Ui.Panels[^1].Tree().FirstOrDefault(node => node.Name == name)
        ?? Ui.Panels[^1].Tree().OfType<Label>().First(label => label.Text == name));

    /// <summary>The texts on the panel in front.</summary>
    protected IEnumerable<string> Said() => Ui.Panels[^1].Tree().OfType<Label>().Select(label => label.Text);
}
