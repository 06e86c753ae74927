/*
 * Adds the help entry to the settings tiles and opens the help panel from it. PlugInto has to run
 * before OpenPanel, because it stores the app that the other methods use. The panel gets the
 * parsed topics together with Say, through which it turns each text of the file into words.
 */
using Dornapel.Game.Foundation;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>Answers to common questions, and a button for the support.</summary>
public sealed class HelpFeature : IFeature
{
    public const string File = "help.xml";

    private GameApp app = null!;
    private Vexo_FAQReader? reader;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        app.Sockets.SettingsTiles.Add(new("Help", "Help/Tile", "shell/Support", () => OpenPanel()), SettingsOrder.Help);
    }

    public Vexo_FAQPanelController OpenPanel()
    {
        // Parses at the first opening only. Later panels reuse this reader, even if its parsing
        // failed and it has no topics.
        reader ??= new(app.Game.Options.ReadData(File) ?? "", app.Game.Log);
        return app.Ui.Open(new Vexo_FAQPanelController(app.Ui, reader.Topics, Say, app.LiveSupportButton()));
    }

    // The game's own figures are filled in, so that the answers stay true when a figure changes.
    private Words Say(string text)
    {
        // A text that isn't in the text table is shown as it stands, without figures.
        if (!app.Ui.Texts.Has(text)) return text;
        return app.Ui.Texts[
            text,
            ("lives", app.Game.Globalvariables.CurrentMaxHeartStorage),
            ("refill", app.Game.HeartRefillTimer.CoinAmoutForLife),
            ("places", Globalvariables.PlacesInTeam),
            ("teams", SceneController.teamModuleUnlockLevel),
            ("mallet", Globalvariables.TapBreakerUnlockLevel),
            ("glove", Globalvariables.PowerGloveUnlockLevel),
            ("pins", Globalvariables.CrossCutterUnlockLevel),
            ("gas", Globalvariables.GasBurstUnlockLevel)];
    }
}
