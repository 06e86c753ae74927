/*
 * Checks that the message about a missing connection opens once and closes on Enter.
 */
using Dornapel.Platform.Input;

namespace Dornapel.Game.UI.Scenes;

public sealed class NoInternetScene : UiScene
{
    protected override void Build()
    {
        Ui.ShowNoInternet();

        // The registered factory hands back the message that is already open.
        Step("open the message again", () => Ui.PopupManager.WhichPopupOn(SelectPopup.InternetConnetionPopup, isOffOtherPopup: false));
        Expect("it is open once", () => Ui.Panels is [InternetConnectionPopUpUI]);
        Step("Enter", () => Type(Key.Enter));
        Expect("it is gone", () => Ui.Panels.Count == 0);
    }
}
