namespace Dornapel.Game.Events.Team;

/// <summary>A league score, and what it was summed for.</summary>
public sealed record TTKeyPair(string Key, int Score);
