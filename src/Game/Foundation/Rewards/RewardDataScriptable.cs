namespace Dornapel.Game.Foundation;

/// <summary>Something in a designer's file that pays: a pack, an offer, a step. Records that say more derive from it.</summary>
public partial record RewardDataScriptable(RewardList giveRewards)
{
    /// <inheritdoc cref="RewardList.Faults"/>
    public virtual IEnumerable<string> Faults(string place) => giveRewards.Faults(place);
}
