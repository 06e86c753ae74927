namespace Dornapel.Tests;

/// <summary>
/// The time-out of every wait in the tests. It is long, because a busy machine may take minutes for something that usually takes a second.
/// </summary>
public static class Patience
{
    public static readonly TimeSpan Limit = TimeSpan.FromMinutes(5);
}
