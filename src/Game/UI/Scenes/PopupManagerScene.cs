/*
 * Drives the popup manager with simple dialogs registered for three kinds. OpenNames joins the
 * names of the open panels from back to front, and the checks compare it after each stage. A local
 * flag plays a fetch: a request made while it is set has to wait, and is given up if the wait gets
 * too long.
 */
namespace Dornapel.Game.UI.Scenes;

public sealed class PopupManagerScene : UiScene
{
    private string OpenNames => string.Join(' ', Ui.Panels.Select(panel => panel.ScreenName));

    protected override void Build()
    {
        var popups = Ui.PopupManager;
        var isFetching = false;
        var filled = 0;
        // The manager gets a function and not a value, so it sees each later change of the flag.
        popups.IsFetching = () => isFetching;
        foreach (var kind in new[] { SelectPopup.ChatPopup, SelectPopup.InfoPopup, SelectPopup.InboxPopup })
            popups.Register(kind, () => StandIn(kind));

        Step("open the chat alone", () => popups.WhichPopupOn(SelectPopup.ChatPopup, isOffOtherPopup: true));
        Step("open the info beside it, by a double click", () =>
        {
            // The second call finds the info already asked for and must not fill it again.
            for (var i = 0; i < 2; i++) popups.WhichPopupOn<Dialog>(SelectPopup.InfoPopup, isOffOtherPopup: false, _ => filled++);
        });
        Expect("both are open, and the info was filled once", () => OpenNames == "ChatPopup InfoPopup" && filled == 1);
        Step("ask for the inbox during a fetch", () =>
        {
            isFetching = true;
            popups.MailBoxPanelOn();
        });
        Expect("the inbox waits", () => OpenNames == "ChatPopup InfoPopup");
        Step("the fetch ends", () => isFetching = false);
        // The chat and the info stay open during the wait and are closed only when the inbox takes
        // their place.
        Expect("only the inbox is open", () => OpenNames == "InboxPopup");
        Step("ask for the chat during a fetch that takes too long", () =>
        {
            isFetching = true;
            popups.WhichPopupOn(SelectPopup.ChatPopup, isOffOtherPopup: true);
            // The wait is over its limit before the flag is cleared, so the end of the fetch must
            // not open the chat any more.
            AdvanceTime(10.2);
            isFetching = false;
        });
        Expect("a toast says so, and the chat doesn't open", () => OpenNames == "InboxPopup" && Ui.CoverLayer.Children is [ToastMessage]);
        Step("close all while one is about to open", () =>
        {
            popups.WhichPopupOn(SelectPopup.InfoPopup, isOffOtherPopup: false);
            // This has to drop the popup that was just asked for, too, or it would appear after
            // the rest had closed.
            popups.AllPopupsOff();
        });
        Expect("nothing is open", () => OpenNames == "" && popups.CheckActivatePopupCount == 0);
    }

    private Dialog StandIn(SelectPopup kind)
    {
        // "ChatPopup" without its last five characters gives "Chat".
        var title = $"{kind}"[..^"Popup".Length];
        // The widths differ, so that a dialog behind another can be seen.
        var dialog = new Dialog(Ui, title, width: 900 - 20 * (int)kind) { Name = $"{kind}" };
        dialog.Content.Put(Ui.Showpiece("rewards/GiftBox", 240));
        return dialog;
    }
}
