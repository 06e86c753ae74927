using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.UI;

/// <summary>The question of <see cref="Ui.Confirm"/>. The cross and Escape say no; Enter by itself says nothing.</summary>
public sealed class ConfimationPopupController : Dialog
{
    public TextButton YesButton { get; }

    public TextButton NoButton { get; }

    private bool isYes;

    internal ConfimationPopupController(Ui ui, Words header, Words infoText, Action? yes, Action? no) : base(ui, header)
    {
        Name = "Confirmation";
        SetFigure("characters/DogSurprised", 420, hidden: 0);
        NoButton = ui.Button(ui.Texts["Button/No"], Close, Tint.Red, width: 360);
        YesButton = ui.Button(ui.Texts["Button/Yes"], Agree, Tint.Green, width: 360);
        Content.Put(
            new Column(Gap.None, ui.Text(infoText, TypeSize.Large)) { Padding = new(0, Gap.Medium) },
            new Row(Gap.Medium, NoButton, YesButton));
        Closed += () => (isYes ? yes : no)?.Invoke();
    }

    private void Agree()
    {
        isYes = true;
        Close();
    }
}
