using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Friends;

/// <summary>Asks for a text on a panel of its own, for a screen that has no room for a field. What is left unsent comes back.</summary>
public sealed class Vexo_TouchKeyBoardManager(Ui ui)
{
    public bool isKeyBoardOpen { get; private set; }

    private string oldString = "";

    /// <param name="onInputEnd">Hears true and the text; or false, when the panel is closed or the text is empty.</param>
    public void OpenTouchKeyBoard(Action<bool, string> onInputEnd)
    {
        if (isKeyBoardOpen) return;
        var pcKeyBoard = new Dialog(ui, ui.Texts["Chat/Message"], Theme.Blue);
        var inputField = ui.Field("Your text", ui.Texts["Chat/Hint"], 780, PlayerText.LongestMessage);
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
