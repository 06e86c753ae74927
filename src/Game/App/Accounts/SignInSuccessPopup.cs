using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Tells the player that their progress is safe, or that more of it was found.</summary>
public sealed class SignInSuccessPopup : Dialog
{
    /// <summary>Called after the popup has closed, in whatever way.</summary>
    public Action? CloseOkAction { get; init; }

    public SignInSuccessPopup(Ui ui, string title, string text) : base(ui, ui.Texts[title], Theme.Green, hasCross: false)
    {
        SetFigure("people/SignInBook", 760, hidden: 0);
        Content.Put(ui.Text(ui.Texts[text]), ui.MainButton(ui.Texts["Account/Ok"], Close));
        Closed += () => CloseOkAction?.Invoke();
    }
}
