namespace Dornapel.Game.Events.Competitive;

/// <summary>The profile of a rival in a league, which works like the profile of a rival in a race.</summary>
public sealed record Vexo_EliteLeagueBot(BotType BotType, BotRange CompleteTimeChangeRange, BotRange ExtraGameSurfTime)
    : Vexo_CarRaceBot(BotType, CompleteTimeChangeRange, ExtraGameSurfTime);
