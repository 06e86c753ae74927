using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The figures of a match in a <see cref="BattleCloudRecord"/>. Only the duration is used.</summary>
public sealed record LightningEventMatchData(int MatchCount, int EntryFees, int MatchDurationInMinutes, RewardList Rewards);
