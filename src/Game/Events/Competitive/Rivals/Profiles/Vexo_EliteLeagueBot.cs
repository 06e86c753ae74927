namespace Dornapel.Game.Events.Competitive;

/// <summary>A racer's temper that the league can ask for by its kind.</summary>
public sealed record Vexo_EliteLeagueBot(BotType BotType, BotRange CompleteTimeChangeRange, BotRange ExtraGameSurfTime)
    : Vexo_CarRaceBot(BotType, CompleteTimeChangeRange, ExtraGameSurfTime);
