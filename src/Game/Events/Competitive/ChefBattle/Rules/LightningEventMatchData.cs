using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>One match of a period. Only its length counts: the duel has a fee and a reward of its own.</summary>
public sealed record LightningEventMatchData(int MatchCount, int EntryFees, int MatchDurationInMinutes, RewardList Rewards);
