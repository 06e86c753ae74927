namespace Dornapel.Game.DevTools.Driving;

/// <summary>Ends a step because the game restarts. This isn't an error.</summary>
internal sealed class RestartException : Exception;
