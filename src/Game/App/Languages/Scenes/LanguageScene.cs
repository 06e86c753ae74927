/*
 * Plays through the language panel as a test: a press on Deutsch must leave English active until
 * OK, which switches the texts and closes the panel.
 */
namespace Dornapel.Game.App.Scenes;

public sealed class LanguageScene : ShellScene
{
    protected override void Build()
    {
        var languages = App.Plug(new LanguageFeature()).Languages!;
        Ui.Open(new MulltiLanguagePanel(Ui, languages));

        Step("choose German", () => Press("Deutsch"));
        Expect("nothing has changed yet", () => languages.ActiveLanguage == "en");
        Step("confirm", () => Press("OK"));
        Expect("the game speaks German", () => Ui.Texts["Button/Play"] == "Spielen" && Ui.Panels.Count == 0);
    }
}
