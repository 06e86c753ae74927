namespace Dornapel.Game.DevTools.Driving;

/// <summary>A drive has ended early. The message names the step and the reason.</summary>
public sealed class DriveException(string message) : Exception(message);
