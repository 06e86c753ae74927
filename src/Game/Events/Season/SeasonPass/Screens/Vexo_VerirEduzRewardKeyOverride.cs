using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>Makes the rewards of the purchase count as claimed once the running pass is bought.</summary>
public sealed class Vexo_VerirEduzRewardKeyOverride(Vexo_VerirEduzController pass) : Vexo_BaseRewardKeyOverride
{
    public override string GetOverrideKey() => pass.seasonPassPlayerData.SeasonPassPurchaseInitialRewardKey;
}
