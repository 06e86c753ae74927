/*
 * Lets the player quit through the given action or stay, and tries to save the progress so that
 * the text can say whether that worked.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App;

/// <summary>Asks whether the player wants to quit the game.</summary>
public sealed class ExitPanelController : Dialog
{
    public TextButton QuitButton { get; }

    public TextButton StayButton { get; }

    public ExitPanelController(Ui ui, Action quit) : base(ui, ui.Texts["Exit/Title"])
    {
        QuitButton = ui.Button(Texts["Exit/Quit"], quit, Tint.Red);
        StayButton = ui.MainButton(Texts["Exit/Stay"], Close);
        SetFigure("characters/DogSad", 420, hiddenHeight: 0);
        var text = ui.Text("", TypeSize.Large);
        ui.Follow(text, () =>
        {
            // Each run of this update tries to save again. A failure changes only the words; the
            // quit button stays usable.
            var isSaved = ui.Game.SPrefs.TrySave();
            text.Words = Texts[isSaved ? "Exit/Text" : "Exit/Unsaved"];
        });
        Content.Put(text, StayButton, QuitButton);
    }
}
