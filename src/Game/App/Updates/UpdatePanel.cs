using Dornapel.Game.Foundation;
using Dornapel.Game.UI;

namespace Dornapel.Game.App;

/// <summary>Announces a new version and its reward, or pays the reward once the version is installed.</summary>
public sealed class UpdatePanel : Dialog
{
    // Keys of texts
    private const string update_infoString = "New Version of this App is Available,Please Update the App from Store & Get Reward!";
    private const string claim_infoString = "New Version of this App is Upgraded Successfully!";
    private const string update_BtnString = "Update Now";
    private const string claim_BtnString = "Rewards/Claim";

    /// <param name="onClickUpdateBtn">Opens the download page, or claims the reward. Null if there is no such page.</param>
    public UpdatePanel(Ui ui, RewardList reward, bool isUpdateClaimPanel, Action? onClickUpdateBtn)
        : base(ui, ui.Texts["Update/Title"], Theme.Green, hasCross: !isUpdateClaimPanel)
    {
        Name = isUpdateClaimPanel ? "UpdateReward" : "Update";
        SetFigure("characters/ChefCheer", 520);
        var buttonTxt = isUpdateClaimPanel ? claim_BtnString
            : onClickUpdateBtn is null ? "Button/AllRight"
            : update_BtnString;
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
