using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>On the view of what the purchase brings: it counts as taken once the running pass is bought.</summary>
public sealed class Vexo_VerirEduzRewardKeyOverride(Vexo_VerirEduzController pass) : Vexo_BaseRewardKeyOverride
{
    public override string GetOverrideKey() => pass.seasonPassPlayerData.SeasonPassPurchaseInitialRewardKey;
}
