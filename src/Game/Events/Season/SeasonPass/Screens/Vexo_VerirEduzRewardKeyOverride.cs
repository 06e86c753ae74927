using Dornapel.Game.UI;

namespace Dornapel.Game.Events.Season;

/// <summary>Gives a reward the key that is marked as claimed when the player buys the pass.</summary>
public sealed class Vexo_VerirEduzRewardKeyOverride(Vexo_VerirEduzController pass) : Vexo_BaseRewardKeyOverride
{
    public override string GetOverrideKey() => pass.seasonPassPlayerData.SeasonPassPurchaseInitialRewardKey;
}
