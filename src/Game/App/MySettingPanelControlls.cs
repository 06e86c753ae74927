/*
 * Builds three rows with a switch each, for music, sound effects and hints, and passes each change
 * straight to the audio controller or the preferences. AddRow sets a switch's state before its
 * handler is attached, so the starting value can't write itself back. LeaveButton is given no
 * action here.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The switches of the game. In a level it also leads out.</summary>
public sealed class MySettingPanelControlls : Dialog
{
    private const float FirstRow = 200;
    private const float RowHeight = 150;

    public Toggle Music { get; }

    public Toggle Sounds { get; }

    public Toggle Hints { get; }

    /// <summary>Null where there is nothing to leave.</summary>
    public TextButton? LeaveButton { get; }

    /// <summary>
    /// The rows end at 200 + 3 * 150 = 650, so the panel is 830 high in a level, with room for the
    /// button, and 670 elsewhere.
    /// </summary>
    public MySettingPanelControlls(Ui ui, AudioController audio, SPrefs prefs, bool isInLevel = false)
        : base(ui, ui.Texts["Settings/Title"], height: FirstRow + 3 * RowHeight + (isInLevel ? 180 : 20))
    {
        Music = AddRow(0, "Music", audio.IsMusicEnabled);
        Music.Switched += isOn => audio.SetMusicVolume(isOn ? 1 : 0);
        Sounds = AddRow(1, "Sound", audio.IsFxEnabled);
        Sounds.Switched += isOn => audio.SetSfxVolume(isOn ? 1 : 0);
        // Hints count as on until the player has switched them off, because 1 is the default.
        Hints = AddRow(2, "Help", prefs.GetInt(DBKeys.HintSetting, 1) == 1);
        Hints.Switched += isOn => prefs.SetInt(DBKeys.HintSetting, isOn ? 1 : 0);
        if (isInLevel) LeaveButton = Body.Add(new TextButton(Stage, Tint.Red, Stage.Texts["Settings/Leave"], 560) { Place = new(450, FirstRow + 3 * RowHeight + 15) });
    }

    /// <summary>
    /// Rows count from 0, so number 2 stands at 200 + 2 * 150 = 500. The name picks both picture
    /// and text: "Help" needs ui/Help and Settings/Help.
    /// </summary>
    private Toggle AddRow(int number, string name, bool isOn)
    {
        var row = Body.Add(new Panel(Stage.Gallery["ui/PanelInset"]) { Place = new(450, FirstRow + number * RowHeight), Size = new(780, 130) });
        row.Add(new Sprite(Stage.Gallery[$"ui/{name}"]) { Place = new(90, 62), Size = new(84) });
        row.Add(new Label(Stage.Lettering, Stage.Texts[$"Settings/{name}"], 54) { Place = new(160, 62), Pivot = new(0, 0.5f), Colour = Ink.Cocoa });
        return row.Add(new Toggle(Stage) { Name = Stage.Texts[$"Settings/{name}"], Place = new(672, 62), IsOn = isOn });
    }
}
