using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The question of <see cref="Ui.ShowConfimationPopUp"/>. The cross and Escape mean no. Enter presses neither button.</summary>
public sealed class ConfimationPopupController : Dialog
{
    public TextButton YesButton { get; }

    public TextButton NoButton { get; }

    private bool isYes;

    internal ConfimationPopupController(Ui ui, Words headerTxt, Words infoText, Action? yesClickAction, Action? noClickAction)
        : base(ui, headerTxt)
    {
        Name = "Confirmation";
        SetFigure("characters/DogSurprised", 420, hiddenHeight: 0);
        NoButton = ui.Button(ui.Texts["Button/No"], Close, Tint.Red, width: 360);
        YesButton = ui.Button(ui.Texts["Button/Yes"], YesButtonClicked, Tint.Green, width: 360);
        // Ignores a press that came just as the panel opened, and was meant for something else.
        YesButton.IsCostly = true;
        Content.Put(
            new Column(Gap.None, ui.Text(infoText, TypeSize.Large)) { Padding = new(0, Gap.Medium) },
            new Row(Gap.Medium, NoButton, YesButton));
        Closed += () => (isYes ? yesClickAction : noClickAction)?.Invoke();
    }

    private void YesButtonClicked()
    {
        isYes = true;
        Close();
    }
}
