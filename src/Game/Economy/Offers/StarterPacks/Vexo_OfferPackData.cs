using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="Priority">Stored with a purchase. The order of the offers doesn't depend on it.</param>
public sealed record Vexo_OfferPackData(StarterPackOptions Id, int Priority, RewardList RewardDatas);
