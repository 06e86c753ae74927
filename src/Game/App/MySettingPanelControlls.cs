using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.App;

/// <summary>The switches of the game.</summary>
public sealed class MySettingPanelControlls : Dialog
{
    private const float FirstRow = 200;
    private const float RowHeight = 150;

    /// <param name="switches">Each with its icon, its name, how it stands, and what to do when it is switched.</param>
    public MySettingPanelControlls(Stage stage, params IReadOnlyList<(string Icon, string Name, bool IsOn, Action<bool> Switch)> switches)
        : base(stage, "Settings", height: FirstRow + RowHeight * switches.Count + 20)
    {
        for (var i = 0; i < switches.Count; i++)
        {
            var (icon, name, isOn, change) = switches[i];
            var row = Body.Add(new Panel(stage.Gallery["ui/PanelInset"]) { Place = new(450, FirstRow + i * RowHeight), Size = new(780, 130) });
            row.Add(new Sprite(stage.Gallery[$"ui/{icon}"]) { Place = new(90, 62), Size = new(84) });
            row.Add(new Label(stage.Lettering, name, 54) { Place = new(160, 62), Pivot = new(0, 0.5f), Colour = Colour.Of("#6b3416") });
            row.Add(new Toggle(stage) { Place = new(672, 62), IsOn = isOn }).Switched += change;
        }
    }
}
