using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Tells the player that the account is in use on another device.</summary>
public sealed class MultipleSessionPopupUI : Dialog
{
    /// <param name="actionToCallOnOk">Signs the other device out. Called only if <paramref name="isLogoutAllowed"/>.</param>
    /// <param name="isLogoutAllowed">Whether the player may sign the other device out. If not, OK signs this device out.</param>
    public MultipleSessionPopupUI(Ui ui, Action? actionToCallOnOk, bool isLogoutAllowed)
        : base(ui, ui.Texts["Account/ElsewhereTitle"], Theme.Blue, hasCross: isLogoutAllowed)
    {
        var text = ui.Texts[isLogoutAllowed ? "Account/ElsewhereAsk" : "Account/ElsewhereOut"];
        Content.Put(ui.Showpiece("people/AccountKey", 260), ui.Text(text), ui.MainButton(ui.Texts["Account/Ok"], () =>
        {
            Close();
            if (isLogoutAllowed) actionToCallOnOk?.Invoke();
            else ui.Game.Cloud.SignOut();
        }));
    }
}
