namespace Dornapel.Game.Events.Competitive;

/// <summary>One match of a period.</summary>
public sealed record LightningEventMatchData(int MatchCount, int MatchDurationInMinutes);
