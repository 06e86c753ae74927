/*
 * Plays through the settings panel of a level: one click on the music button must leave the sounds
 * on, and Leave must close the panel.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelSettingsScene : RoadScene
{
    protected override void Build()
    {
        // Counted rather than flagged, so that a second call of the callback fails the last check.
        var leaveCalls = 0;
        var panel = Ui.Open(new Match3SceneSettingsPanel(
            Ui, App.Audio, settingsButton: Add(new Node { Size = new(96) }, 1008, 60), leave: () => leaveCalls++));

        Step("switch the music off", () => Click(panel.MusicButtonComponent));
        Expect("only the sounds are left", () => !App.Audio.IsMusicEnabled && App.Audio.IsFxEnabled);
        Step("press Leave", () => Click(panel.ExitButton));
        Expect("the panel has closed and called back", () => leaveCalls == 1 && !panel.IsOpen);
    }
}
