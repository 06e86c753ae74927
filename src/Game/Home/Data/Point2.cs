namespace Dornapel.Game.Home;

/// <summary>A position in a room, with y upward.</summary>
public readonly record struct Point2(float X, float Y);
