using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.Economy;

/// <summary>Presents a newly unlocked booster, and how many of it the player gets for free.</summary>
public sealed class NewBoosterUnlockPanel : PresentShow
{
    private NewBoosterUnlockPanel(Ui ui, Booster booster, int amount) : base(
        ui, new(booster.Reward, amount), ui.Texts["Boosters/Unlocked"], $"+{amount}",
        ui.Texts[Globalvariables.boosterClaimPopupTitleTextKey + booster.Type],
        ui.Texts[Globalvariables.boosterClaimPopupInfoTextKey + booster.Type])
    {
    }

    /// <summary>Returns the booster that the level unlocks, or the star if there is none.</summary>
    public static RewardTypes GetTypeByLevel(int level) => level switch
    {
        12 => RewardTypes.CrossCutter,
        13 => RewardTypes.GasBurst,
        16 => RewardTypes.TapBreaker,
        19 => RewardTypes.PowerGlove,
        _ => RewardTypes.Star,
    };

    /// <summary>Opens the panel. The caller grants the boosters.</summary>
    /// <param name="closeAction">Called when the panel closes, or at once if the reward is not a booster.</param>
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
