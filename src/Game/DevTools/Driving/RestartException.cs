namespace Dornapel.Game.DevTools.Driving;

/// <summary>Breaks a step off because the game starts anew. Nothing is wrong.</summary>
internal sealed class RestartException : Exception;
