/*
 * Shows switches that take their first state from the audio controller and the stored preferences,
 * and write back as soon as they are switched. AddRow sets that state before the constructor
 * attaches the handler, so building the dialog writes nothing.
 */
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>The switches of the game. In a level it also leads out.</summary>
public sealed class LevelSettings : Dialog
{
    public Toggle Music { get; }

    public Toggle Sounds { get; }

    public Toggle Hints { get; }

    /// <summary>Null where there is nothing to leave.</summary>
    public TextButton? LeaveButton { get; }

    public LevelSettings(Ui ui, AudioController audio, SPrefs prefs, bool isInLevel = false)
        : base(ui, ui.Texts["Settings/Title"])
    {
        Music = AddRow("Music", audio.IsMusicEnabled);
        Music.Switched += isOn => audio.SetMusicVolume(isOn ? 1 : 0);
        Sounds = AddRow("Sound", audio.IsFxEnabled);
        Sounds.Switched += isOn => audio.SetSfxVolume(isOn ? 1 : 0);
        // Hints are on until the player has chosen, because a missing value reads as 1.
        Hints = AddRow("Help", prefs.GetInt(DBKeys.HintSetting, 1) == 1);
        Hints.Switched += isOn => prefs.SetInt(DBKeys.HintSetting, isOn ? 1 : 0);
        // The button gets no action here; the opener attaches one, as LevelRun does.
        if (isInLevel) LeaveButton = Content.Add(ui.Button(Texts["Settings/Leave"], tint: Tint.Red, width: 560));
    }

    /// <summary>
    /// The name picks both the text and the picture, so Music needs Settings/Music and ui/Music.
    /// </summary>
    private Toggle AddRow(string name, bool isOn)
    {
        var words = Texts[$"Settings/{name}"];
        var toggle = new Toggle(Stage) { Name = words, IsOn = isOn };
        Content.Add(Ui.Inset(Ui.Picture($"ui/{name}", 84), Ui.Text(words, TypeSize.Large), new Spacer(), toggle));
        return toggle;
    }
}
