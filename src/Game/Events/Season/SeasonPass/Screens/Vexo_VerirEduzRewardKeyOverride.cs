using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>The key under which the reward for buying the pass is marked as claimed.</summary>
public sealed class Vexo_VerirEduzRewardKeyOverride(Vexo_VerirEduzController pass) : Vexo_BaseRewardKeyOverride
{
    public override string GetOverrideKey() => pass.seasonPassPlayerData.SeasonPassPurchaseInitialRewardKey;
}
