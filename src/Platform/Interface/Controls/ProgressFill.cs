namespace Dornapel.Platform.Interface;

/// <summary>The colour of a <see cref="ProgressBar"/>.</summary>
public enum ProgressFill
{
    Pink,
    Green,
    Gold,
}
