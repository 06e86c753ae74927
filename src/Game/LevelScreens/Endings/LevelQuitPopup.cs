/*
 * Builds a dialog that lists what the goals still take and the life that leaving costs, with one
 * button to go on and one to leave.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Art;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.LevelScreens;

/// <summary>Asks whether the player really leaves a level in the middle, and shows what that loses.</summary>
public sealed class LevelQuitPopup : Dialog
{
    /// <summary>
    /// Raised by the leave button only. Playing on just closes the popup, so a listener hears
    /// nothing of it.
    /// </summary>
    public event Action? Quit;

    public TextButton ContinueButton { get; }

    public TextButton QuitButton { get; }

    /// <param name="missing">What the goals still take.</param>
    public LevelQuitPopup(Ui ui, IReadOnlyList<(Picture Picture, int Amount)> missing) : base(ui, ui.Texts["Quit/Title"])
    {
        QuitButton = ui.Button(Texts["Button/Leave"], tint: Tint.Red, width: 350);
        ContinueButton = new(Stage, Tint.Green, Texts["Button/PlayOn"], 400) { IsMain = true };
        Content.Put(
            new Column(Gap.Small, ui.Caption(Texts["Level/Missing"]), new TargetPanel(Stage, missing)),
            new Row(Gap.Small, ui.Caption(Texts["Quit/Price"]), ui.Picture("rewards/Life", 100)),
            new Row(Gap.Medium, QuitButton, ContinueButton));
        ContinueButton.Pressed += Close;
        QuitButton.Pressed += () =>
        {
            // Close comes before the event, so listeners are called only after this popup has been
            // told to go, and may then start to leave the level.
            Close();
            Quit?.Invoke();
        };
    }
}
