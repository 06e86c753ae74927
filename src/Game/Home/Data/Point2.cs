namespace Dornapel.Game.Home;

/// <summary>A place in a room's files. y counts upward.</summary>
public readonly record struct Point2(float X, float Y);
