namespace Dornapel.Platform.Interface;

/// <summary>What a <see cref="ProgressBar"/> is filled with.</summary>
public enum ProgressFill
{
    Pink,
    Green,
    Gold,
}
