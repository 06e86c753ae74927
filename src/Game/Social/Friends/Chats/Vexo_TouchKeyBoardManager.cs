using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends;

/// <summary>
/// Asks for a text on a panel of its own, for screens without room for a field. An unsent text is kept for the next time.
/// </summary>
public sealed class Vexo_TouchKeyBoardManager(Ui ui)
{
    public bool isKeyBoardOpen { get; private set; }

    private string oldString = "";

    /// <param name="onInputEnd">Called with true and the text, or with false if the panel was closed or the text is empty.</param>
    public void OpenTouchKeyBoard(Action<bool, string> onInputEnd)
    {
        if (isKeyBoardOpen) return;
        var pcKeyBoard = new Dialog(ui, ui.Texts["Chat/Message"], Theme.Blue);
        var inputField = ui.Field("Your text", ui.Texts["Chat/Hint"], 780, PlayerText.MaxMessageLength);
        var isEntered = false;
        isKeyBoardOpen = true;
        inputField.Text = oldString;
        inputField.Entered += _ => EnterPCPressed();
        pcKeyBoard.Content.Put(inputField, ui.MainButton(ui.Texts["Button/Ok"], EnterPCPressed));
        pcKeyBoard.Life.AtEnd(() => isKeyBoardOpen = false);
        pcKeyBoard.Closed += () =>
        {
            oldString = isEntered ? "" : inputField.Text;
            onInputEnd(isEntered, isEntered ? inputField.Text : "");
        };
        ui.Open(pcKeyBoard);
        ui.Input.Focus = inputField;

        void EnterPCPressed()
        {
            isEntered = inputField.Text != "";
            pcKeyBoard.Close();
        }
    }
}
