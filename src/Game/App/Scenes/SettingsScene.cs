using Dornapel.Platform.Interface;

namespace Dornapel.Game.App.Scenes;

public sealed class SettingsScene : SmallScene
{
    protected override void Build()
    {
        var switched = "";
        var popup = new MySettingPanelControlls(
            Stage,
            ("Music", "Music", true, isOn => switched = $"Music {isOn}"),
            ("Sound", "Sounds", true, isOn => switched = $"Sounds {isOn}"),
            ("Help", "Hints", false, isOn => switched = $"Hints {isOn}"));
        popup.OpenIn(Stage.Root);

        Step("switch the music off", () => Click(popup.Body.Children.SelectMany(row => row.Children).OfType<Toggle>().First()));
        Expect("it is off", () => switched == "Music False");
    }
}
