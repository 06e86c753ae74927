namespace Dornapel.Game.Events.Framework;

/// <summary>A record, and the period that it is of.</summary>
public sealed record Dated<T>(T Record, EventPeriod Period);
