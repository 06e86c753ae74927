namespace Dornapel.Game.Events.Framework;

/// <summary>A record with the period that it belongs to.</summary>
public sealed record Dated<T>(T Record, EventPeriod Period);
