/*
 * Builds a button for each language that has a readable table, and keeps the code of the pressed
 * one in chosen, which starts as the active language. A press only moves the marks; OK passes
 * chosen to LocalizationManager.ChangeLanguage and closes the panel. The buttons dictionary ties a
 * language code to the parts that StartLangaugeSet repaints, so it has to be filled before the
 * first repaint.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.App;

/// <summary>Lists the languages by the names that their speakers use. Nothing changes until the player presses OK.</summary>
public sealed class MulltiLanguagePanel : Dialog
{
    /// <summary>
    /// Fourteen buttons fill 7 lines of 136, which is 952 before gaps. A fifteenth starts another
    /// line, and the row then goes into a scrolling column 1000 high.
    /// </summary>
    private const int MaxWithoutScrolling = 14;

    private readonly LocalizationManager languages;
    private readonly Dictionary<string, (Tile Button, Label Name, Sprite Tick)> buttons = [];
    private string chosen;

    public MulltiLanguagePanel(Ui ui, LocalizationManager languages)
        : base(ui, ui.Texts["Settings/Language"], Theme.Blue.Framed, width: 940)
    {
        this.languages = languages;
        chosen = languages.ActiveLanguage;
        Name = "Language";
        SetFigure(ui.InGlow("shell/Language", 300), hiddenHeight: -70);
        var langButtonsHolder = new Row(Gap.Small, languages.GetLanguages().Select(LanguageButton)) { MaxPerLine = 2 };
        Node list = langButtonsHolder.Children.Count <= MaxWithoutScrolling
            ? langButtonsHolder : new Column(Gap.None, ui.Scroll(langButtonsHolder)) { Height = 1000, FillsWidth = true };
        Content.Put(list, ui.MainButton(Texts["Button/Ok"], OkayBtnClicked, 480));
        StartLangaugeSet();
    }

    private Tile LanguageButton(Language language)
    {
        var name = Ui.Text(language.OwnName);
        name.Wraps = false;
        var button = new Tile(Ui.Art["ui/PanelSmall"], new Row(Gap.None, name) { Padding = new(56, 0, 56, 10) }) { Size = new(394, 136) };
        var tick = button.Content.Add(Ui.Picture("ui/Checkmark", 76));
        tick.Place = new(142, -8);
        button.Pressed += () => CheckForCurrentSelectedButton(language.LanguageCode);
        buttons[language.LanguageCode] = (button, name, tick);
        return button;
    }

    /// <summary>Chooses the language of the button that was pressed.</summary>
    private void CheckForCurrentSelectedButton(string code)
    {
        chosen = code;
        StartLangaugeSet();
        // Comes after the repaint, which has just made this tick visible. It starts at 2.2 times
        // its size and settles at 1.
        buttons[code].Tick.Scale = 2.2f;
        buttons[code].Tick.Shrink(1, 0.25, AutoEase.BackOut);
    }

    /// <summary>Marks the chosen language.</summary>
    private void StartLangaugeSet()
    {
        foreach (var (code, (button, name, tick)) in buttons)
        {
            tick.IsVisible = code == chosen;
            button.Face = Ui.Art[code == chosen ? "shell/PanelChosen" : "ui/PanelSmall"];
            name.Colour = code == chosen ? Theme.Green.Rim : Ink.Cocoa;
        }
    }

    private void OkayBtnClicked()
    {
        // OK without a press on any button still stores the active language as the player's
        // choice, if it has a table, so later starts stop following the system's languages.
        languages.ChangeLanguage(chosen);
        Close();
    }
}
