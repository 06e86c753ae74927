using System.Text.Json;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App.Scenes;

/// <summary>A small scene of the settings or of what lies behind them, in a game that has every address.</summary>
public abstract class ShellScene : AppScene
{
    protected const string Site = "https://bakery.example/";

    private static readonly string[] Links =
    [
        "StoreLink", "LiveSupportLink", "PrivaryPolicyLink", "PageLink", "PhotosLink", "VideosLink", "NewsLink",
        "MoreAppsList", "MoreAppsPage",
    ];

    protected Pretence Outside { get; } = new();

    protected override GameOptions Told(GameOptions usual) => usual with
    {
        Outside = Outside.World,
        ReadData = name => name == "settings.json"
            ? JsonSerializer.Serialize(Links.ToDictionary(link => link, link => Site + link))
            : usual.ReadData(name),
    };

    protected void PlugAll()
    {
        App.Doors.Lead(Door.SignIn, closed => closed());
        App.Doors.Lead(Door.EventCalendar, closed => closed());
        Game.SPrefs.SetInt(DBKeys.Level, Globalvariables.MoreAppsVisibleAfterThisLevel);
        IFeature[] features = [new LanguageFeature(), new HelpFeature(), new SettingsFeature(), new RatingFeature(), new MoreAppsFeature()];
        foreach (var feature in features) App.Plug(feature);
    }

    /// <summary>Clicks the control of this name, or with these words, on the panel in front.</summary>
    protected void Press(string name) => Click(
        Ui.Panels[^1].Tree().FirstOrDefault(node => node.Name == name)
        ?? Ui.Panels[^1].Tree().OfType<Label>().First(label => label.Text == name));

    /// <summary>What is written on the panel in front.</summary>
    protected IEnumerable<string> Said() => Ui.Panels[^1].Tree().OfType<Label>().Select(label => label.Text);
}
