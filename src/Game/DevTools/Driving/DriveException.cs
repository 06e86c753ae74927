namespace Dornapel.Game.DevTools.Driving;

/// <summary>Ends a drive early. The message names the step and the reason.</summary>
public sealed class DriveException(string message) : Exception(message);
