namespace Dornapel.Game.Events.Team;

/// <summary>A league score, and the period for which it was summed up.</summary>
public sealed record TTKeyPair(string Key, int Score);
