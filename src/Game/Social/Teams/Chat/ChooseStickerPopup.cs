/*
 * Lets the player pick one sticker from a grid and hands its index to a callback. Each Emoji
 * reports a press to SelectClick, which moves the mark, and the send button passes SelectedIndex
 * on. A chat panel sets its own callback through InitOnSelectedEmojiAction when it opens the
 * popup.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>The sticker panel, shared by all chats.</summary>
public sealed class ChooseStickerPopup : Dialog
{
    private const int MaxPerLine = 4;

    public int SelectedIndex { get; private set; }

    public IReadOnlyList<Emoji> EmojiList { get; }

    public TextButton SelectBtn { get; }

    private Action<int> onSelectedEmojiAction;

    /// <param name="chosen">The sticker that was chosen the last time.</param>
    /// <param name="send">Called with the choice, unless <see cref="InitOnSelectedEmojiAction"/> has replaced it.</param>
    public ChooseStickerPopup(Ui ui, TeamModuleScriptable lists, int chosen, Action<int> send)
        : base(ui, ui.Texts["Chat/Stickers"], Theme.Teal)
    {
        onSelectedEmojiAction = send;
        ClosesOnPressBeside = true;
        EmojiList = GenerateEmojis(lists);
        var well = ui.Well(Theme, ui.Scroll(new Row(Gap.Tiny, EmojiList) { MaxPerLine = MaxPerLine }));
        well.Height = 1130;
        SelectBtn = ui.MainButton(Texts["Chat/Send"], OnSelectEmojiClick, icon: "people/Send");
        Content.Put(well, SelectBtn);
        // Marks stickers in EmojiList, so it has to come after the list is filled.
        SelectClick(chosen);
    }

    /// <summary>
    /// The new callback stays in place until the next call, so a chat that opens the shared popup
    /// has to set its own.
    /// </summary>
    public void InitOnSelectedEmojiAction(Action<int> send) => onSelectedEmojiAction = send;

    public void SelectClick(int index)
    {
        SelectedIndex = index;
        // Every sticker is updated, so that the previous one loses its mark.
        for (var i = 0; i < EmojiList.Count; i++) EmojiList[i].Select(i == index);
    }

    private void OnSelectEmojiClick()
    {
        // Offline, the popup stays open and keeps the choice for another try.
        if (Ui.Game.InternetConnection.IsInternetOff)
        {
            Ui.Toast(ToastMessage.Offline);
            return;
        }
        onSelectedEmojiAction(SelectedIndex);
        Close();
    }

    private List<Emoji> GenerateEmojis(TeamModuleScriptable lists) =>
        [.. Enumerable.Range(0, lists.Stickers).Select(index => new Emoji(Ui, index, lists.Emoji(index), SelectClick))];
}
