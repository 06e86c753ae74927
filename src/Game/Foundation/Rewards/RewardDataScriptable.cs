namespace Dornapel.Game.Foundation;

/// <summary>An entry with rewards in a designer's file: a pack, an offer, a step. Entries with more fields derive from it.</summary>
public partial record RewardDataScriptable(RewardList giveRewards)
{
    /// <inheritdoc cref="RewardList.Faults"/>
    public virtual IEnumerable<string> Faults(string place) => giveRewards.Faults(place);
}
