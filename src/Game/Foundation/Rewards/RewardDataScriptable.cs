namespace Dornapel.Game.Foundation;

/// <summary>Something in a designer's file that pays: a pack, an offer, a step. Records that say more derive from it.</summary>
public record RewardDataScriptable(RewardList giveRewards)
{
    /// <summary>Null beyond the ends of the list.</summary>
    public RewardDataType? Item(int index) => index >= 0 && index < giveRewards.Count ? giveRewards[index] : null;

    /// <inheritdoc cref="RewardList.Faults"/>
    public virtual IEnumerable<string> Faults(string place) => giveRewards.Faults(place);
}
