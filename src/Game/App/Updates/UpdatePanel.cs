using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Says that a new version is out and what the player gets for it; once it is installed, hands that over.</summary>
public sealed class UpdatePanel : Dialog
{
    private const string update_infoString = "New Version of this App is Available,Please Update the App from Store & Get Reward!";
    private const string claim_infoString = "New Version of this App is Upgraded Successfully!";
    private const string update_BtnString = "Update Now";
    private const string claim_BtnString = "Rewards/Claim";

    /// <param name="onClickUpdateBtn">Fetches the update, or claims. Null: there is no address to fetch it from.</param>
    public UpdatePanel(Ui ui, RewardList reward, bool isUpdateClaimPanel, Action? onClickUpdateBtn)
        : base(ui, ui.Texts["Update/Title"], Theme.Green, hasCross: !isUpdateClaimPanel)
    {
        Name = isUpdateClaimPanel ? "UpdateReward" : "Update";
        SetFigure("characters/ChefCheer", 520);
        var buttonTxt = isUpdateClaimPanel ? claim_BtnString : onClickUpdateBtn is null ? "Button/AllRight" : update_BtnString;
        var infoTxt = ui.Text(Texts[isUpdateClaimPanel ? claim_infoString : update_infoString]);
        Content.Put(
            infoTxt,
            ui.Inset(new RewardGrid(ui, reward, 190, maxItemCountInRow: 3)),
            ui.MainButton(Texts[buttonTxt], () =>
            {
                Close();
                onClickUpdateBtn?.Invoke();
            }));
    }
}
