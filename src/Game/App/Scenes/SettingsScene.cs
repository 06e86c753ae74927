/*
 * Opens the settings as they appear in a level and clicks their switches. It then checks the
 * effect on the mixer and on the stored values.
 */
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Sound;

namespace Dornapel.Game.App.Scenes;

public sealed class SettingsScene : UiScene
{
    protected override void Build()
    {
        var prefs = new GameRoot().SPrefs;
        var mixer = new Mixer(Stage.Clocks.Real);
        var audio = new AudioController(mixer, new SoundLibrary("", Log.Silent), prefs, Stage.Clocks.Real);
        // The panel shares the mixer's controller and the stored settings with the checks below,
        // so these see what its switches change.
        var popup = new MySettingPanelControlls(Ui, audio, prefs, isInLevel: true);
        Ui.Open(popup);

        Step("switch the music off", () => Click(popup.Music));
        Expect("it is off, now and next time", () => mixer.Music.Volume == 0 && !audio.IsMusicEnabled && audio.IsFxEnabled);
        Step("switch the hints off and on", () =>
        {
            // The second click must undo the first and leave a stored 1, which stands for on.
            Click(popup.Hints);
            Click(popup.Hints);
        });
        Expect("they are on", () => prefs.GetInt(DBKeys.HintSetting) == 1);
    }
}
