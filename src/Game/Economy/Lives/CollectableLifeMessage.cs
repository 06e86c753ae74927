using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Economy;

/// <summary>A life that somebody has sent, as a row of the inbox.</summary>
public sealed class CollectableLifeMessage : Column
{
    public TextButton AddButton { get; }

    private readonly Ui ui;
    private readonly Action collected;
    private bool isCollected;

    /// <param name="collected">Takes the life out of the inbox; called inside the write that gives it.</param>
    public CollectableLifeMessage(Ui ui, string senderName, Action collected) : base(0)
    {
        (this.ui, this.collected, FillsWidth) = (ui, collected, true);
        AddButton = ui.SmallButton(ui.Texts["Lives/Add"], ClickedOnAddBtn);
        Add(ui.Card(ui.Picture("rewards/Life", 100), ui.Text(Words.Plain(senderName), align: Align.Left), new Spacer(), AddButton));
    }

    /// <summary>Gives the player one received life, or says why not.</summary>
    /// <param name="collected">Called inside the write that gives it.</param>
    public static bool Collect(Ui ui, Action collected)
    {
        var (game, lives) = (ui.Game, ui.Game.HeartRefillTimer);
        var refusal = game.InternetConnection.IsInternetOff ? "Please Check Your Internet Connection!"
            : !game.GameUtilities.IsLoggedIn ? "Please log-In first!"
            : lives.IsUnlimited ? "Your Have Unlimited Life !"
            : lives.IsFull ? "Your Life is already Full!"
            : null;
        ui.Toast(refusal ?? "Congratulations You have got 1 more life!");
        if (refusal is not null) return false;
        ui.Stage.Sound("UiHeartCollect");
        game.SPrefs.InOneWrite(() =>
        {
            lives.GiveLife();
            collected();
        });
        return true;
    }

    private void ClickedOnAddBtn()
    {
        if (!isCollected) isCollected = Collect(ui, collected);
    }
}
