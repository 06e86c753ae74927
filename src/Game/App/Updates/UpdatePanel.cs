using Dornapel.Game.Foundation;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.App;

/// <summary>Says that a new version is out and what the player gets for it; once it is installed, hands that over.</summary>
public sealed class UpdatePanel : Dialog
{
    private const string UpdateInfo = "New Version of this App is Available,Please Update the App from Store & Get Reward!";
    private const string ClaimInfo = "New Version of this App is Upgraded Successfully!";

    /// <param name="press">Fetches the update, or claims. Null: there is no address to fetch it from.</param>
    public UpdatePanel(Ui ui, RewardList reward, bool isUpdateClaimPanel, Action? press)
        : base(ui, ui.Texts["Update/Title"], Theme.Green, hasCross: !isUpdateClaimPanel)
    {
        Name = isUpdateClaimPanel ? "UpdateReward" : "Update";
        SetFigure("characters/ChefCheer", 520);
        Content.Put(
            ui.Text(Texts[isUpdateClaimPanel ? ClaimInfo : UpdateInfo]),
            ui.Inset(new RewardGrid(ui, reward, 190)),
            ui.MainButton(Texts[isUpdateClaimPanel ? "Rewards/Claim" : press is null ? "Button/AllRight" : "Update Now"], () =>
            {
                Close();
                press?.Invoke();
            }));
    }
}
