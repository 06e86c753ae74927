using Dornapel.Game.AdsAnalytics;
using Dornapel.Platform.Storage;

namespace Dornapel.Game.App;

/// <summary>Shows the game in the player's language, and asks a new player for it once.</summary>
/// <param name="tables">The folder of the tables, if it isn't the one of the game's assets.</param>
public sealed class LanguageFeature(AssetFiles? tables = null) : IFeature
{
    /// <summary>The languages of the game. Null if their list can't be read. Then the game is in English.</summary>
    public LocalizationManager? Languages { get; private set; }

    public void PlugInto(GameApp app)
    {
        var game = app.Game;
        var ui = app.Ui;
        var files = tables ?? app.Assets;
        if (game.Figures.Read<LanguageCollection>() is not { } collection) return;
        var languages = new LocalizationManager(game, ui.Texts, collection, files, fonts: new(ui.Stage.Lettering, files, game.Log));
        Languages = languages;
        languages.LoadCurrentSelectedLanguage();

        app.Sockets.SettingsTiles.Add(
            new("Language", "Settings/Language", "shell/Language", () => OpenMultiLanguagePAnel()), SettingsOrder.Language);
        app.Sockets.HomeSteps.Add(
            new Vexo_LanguagePanelOpenAnimationPlayer(game, languages, OpenMultiLanguagePAnel), HomeStepOrder.Language);

        var collector = new MultiLanguageTextCollector(game.Options.Data, game.Log);
        app.Sockets.TesterActions.Add(new("Languages", "Gather the texts on the screen, and copy all so far", () =>
        {
            // Adds the texts on the screen to those gathered earlier, which are in a file.
            collector.ReadAllText();
            collector.CheckTextComponent(ui.Stage.Root);
            collector.WriteAllText();
            ui.CopyToClipboard(string.Join('\n', collector.Texts));
        }));
        // Logs the text whose key the tester has copied.
        app.Sockets.TesterActions.Add(new("Languages", "Look up the key in the clipboard", () =>
        {
            if (languages.GetTranslation(languages.ActiveLanguage) is { } table)
                game.Log.Info(table.FindWordKey(ui.Input.TextHost.Clipboard));
        }));

        MulltiLanguagePanel OpenMultiLanguagePAnel()
        {
            if (ui.Panels.OfType<MulltiLanguagePanel>().FirstOrDefault() is { } open) return open;
            app.Analytics.CloudEvent.UIEvent(UiEvents.language, SceneName.Home);
            return ui.Open(new MulltiLanguagePanel(ui, languages));
        }
    }
}
