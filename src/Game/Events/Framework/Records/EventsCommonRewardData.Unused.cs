using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Framework;

/// <summary>One prize in an event's figures.</summary>
public sealed record EventsCommonRewardData(RewardList givenRewards);
