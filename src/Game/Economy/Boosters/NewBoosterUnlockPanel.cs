using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Presents a booster that the player can use from now on, and the first ones that came with it.</summary>
public sealed class NewBoosterUnlockPanel : PresentShow
{
    private NewBoosterUnlockPanel(Ui ui, Booster booster, int amount) : base(
        ui, new(booster.Reward, amount), ui.Texts["Boosters/Unlocked"], $"+{amount}",
        ui.Texts[Globalvariables.boosterClaimPopupTitleTextKey + booster.Type],
        ui.Texts[Globalvariables.boosterClaimPopupInfoTextKey + booster.Type])
    {
    }

    /// <summary>The booster that belongs to a level; the star where none does.</summary>
    public static RewardTypes GetTypeByLevel(int level) => level switch
    {
        12 => RewardTypes.CrossCutter,
        13 => RewardTypes.GasBurst,
        16 => RewardTypes.TapBreaker,
        19 => RewardTypes.PowerGlove,
        _ => RewardTypes.Star,
    };

    /// <summary>Grants nothing: that is its caller's business.</summary>
    /// <param name="closeAction">Called when the booster has landed; at once for what is no booster.</param>
    public static NewBoosterUnlockPanel? OpenNewBoosterUnlockPanel(Ui ui, RewardTypes unlockType, Action? closeAction = null)
    {
        if (Booster.Of(unlockType) is not { } booster)
        {
            closeAction?.Invoke();
            return null;
        }
        var panel = new NewBoosterUnlockPanel(ui, booster, ui.Game.Globalvariables.FreeBoosterAmount);
        panel.Closed += closeAction;
        return ui.Open(panel);
    }
}
