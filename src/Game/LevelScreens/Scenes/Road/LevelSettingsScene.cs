using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens.Scenes;

public sealed class LevelSettingsScene : RoadScene
{
    protected override void Build()
    {
        var asked = 0;
        var panel = Ui.Open(new Match3SceneSettingsPanel(Ui, App.Audio, Add(new Node { Size = new(96) }, 1008, 60), () => asked++));

        Step("switch the music off", () => Click(panel.MusicButtonComponent));
        Expect("only the sounds are left", () => !App.Audio.IsMusicEnabled && App.Audio.IsFxEnabled);
        Step("want to leave", () => Click(panel.ExitButton));
        Expect("the question takes its place", () => asked == 1 && !panel.IsOpen);
    }
}
