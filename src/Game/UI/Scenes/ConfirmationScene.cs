/*
 * Checks that a new question replaces an open one and that an answer calls back once. The
 * callbacks write to one list, which is compared as a whole at the end, so a missing, doubled or
 * wrong call shows.
 */
using Dornapel.Platform.Input;

namespace Dornapel.Game.UI.Scenes;

public sealed class ConfirmationScene : UiScene
{
    protected override void Build()
    {
        var heard = new List<string>();
        var question = Ask("Leave the team?", "You can join it again later.");

        // The replaced question doesn't call back, so its header must be missing from the list.
        Step("ask something else before the answer", () => question = Ask("Clear the chat?", "All messages will be gone for good."));
        Expect("only one question is open", () => Ui.Panels.Count == 1);
        Step("press Enter, which answers nothing, then double-click yes", () =>
        {
            Type(Key.Enter);
            Click(question.YesButton);
            // The question is already answered here.
            Click(question.YesButton);
        });
        Step("ask again", () => question = Ask("Sign out?", "Your save stays on this device."));
        Step("Escape", () => Type(Key.Escape));
        Expect("each answered question has called back once", () => heard is ["Clear the chat? yes", "Sign out? no"]);

        ConfimationPopupController Ask(string header, string text) =>
            Ui.ShowConfimationPopUp(header, text, () => heard.Add($"{header} yes"), () => heard.Add($"{header} no"));
    }
}
