using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A match in a cloud record. Only its length is used, because the duel has its own fee and reward.</summary>
public sealed record LightningEventMatchData(int MatchCount, int EntryFees, int MatchDurationInMinutes, RewardList Rewards);
