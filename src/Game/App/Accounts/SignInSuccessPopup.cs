using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Tells the player how a sign-in or a sync has ended.</summary>
public sealed class SignInSuccessPopup : Dialog
{
    /// <summary>Called after the panel has closed, in whatever way.</summary>
    public Action? CloseOkAction { get; init; }

    public SignInSuccessPopup(Ui ui, string title, string text) : base(ui, ui.Texts[title], Theme.Green, hasCross: false)
    {
        SetFigure("people/SignInBook", size: 760, hiddenHeight: 0);
        Content.Put(ui.Text(ui.Texts[text]), ui.MainButton(ui.Texts["Account/Ok"], Close));
        Closed += () => CloseOkAction?.Invoke();
    }
}
