/*
 * Builds an inbox row from a letter, the sender, the date and a button, and carries out the press
 * on that button. A press passes the checks, grants the life and removes the message in one write,
 * then plays the animation and raises Collected. The inbox belongs to the caller and is reached
 * only through the two delegates, so the row neither knows its message nor removes itself from the
 * screen.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>A row of the inbox, for a life that another player has sent.</summary>
public sealed class CollectableLifeMessage : Column
{
    /// <summary>Raised when the life has been granted and flies to the counter.</summary>
    public event Action? Collected;

    public TextButton AddButton { get; }

    private readonly Ui ui;
    private readonly Func<bool> isWaiting;
    private readonly Action removeFromInbox;
    private readonly Sprite letter;

    /// <param name="isWaiting">Whether the life is still in the inbox.</param>
    /// <param name="removeFromInbox">Called in the write that grants the life.</param>
    public CollectableLifeMessage(Ui ui, Words senderName, Words date, Func<bool> isWaiting, Action removeFromInbox) : base(Gap.None)
    {
        this.ui = ui;
        this.isWaiting = isWaiting;
        this.removeFromInbox = removeFromInbox;
        FillsWidth = true;
        AddButton = ui.SmallButton(ui.Texts["Lives/Accept"], ClickedOnAddBtn, width: 228);
        letter = ui.Picture("ui/Inbox", 108);
        var senderNameText = ui.Text(senderName, TypeSize.Body - 2, Align.Left);
        senderNameText.Wraps = false;
        senderNameText.MinFontScale = 0.8f;
        var about = new Row(
            Gap.Tiny, ui.Caption(ui.Texts["Lives/SentYou"], TypeSize.Tiny), new Spacer(), ui.Caption(date, TypeSize.Tiny - 2))
        {
            FillsWidth = true,
        };
        var card = Add(ui.Card(letter, new Column(Gap.None, senderNameText, about) { Align = Align.Left, FillsWidth = true }, AddButton));
        card.Spacing = Gap.Small;
    }

    private void ClickedOnAddBtn()
    {
        var game = ui.Game;
        var lives = ui.Game.HeartRefillTimer;
        // Asked at each press, since the message may have been taken after the row was built.
        if (!isWaiting() || !game.GameUtilities.CanDoOnlineAction()) return;
        // Unlimited is tested before full, so its text wins when both hold. A refusal changes
        // nothing, and the message stays in the inbox for later.
        var refusal = lives.IsUnlimited ? "Your Have Unlimited Life !"
            : lives.IsFull ? "Your Life is already Full!"
            : null;
        ui.Toast(refusal ?? "Congratulations You have got 1 more life!");
        if (refusal is not null) return;
        // The life and the removal belong together: one without the other would either lose the
        // life or let it be taken twice.
        game.SPrefs.InOneWrite(() =>
        {
            lives.GiveLife();
            removeFromInbox();
        });
        letter.Begin().ScaleTo(1.25f, 0.7f, 0.08).Then().ScaleTo(1, 1, 0.15);
        // The life is already granted here. This only moves its picture, starting from the middle
        // of the letter.
        ui.ItemMover.SpawnAndMoveItemReward(new(RewardTypes.Life, 1), from: letter.ToSurface(letter.Size / 2));
        Collected?.Invoke();
    }
}
