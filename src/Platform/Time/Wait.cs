namespace Dornapel.Platform.Time;

/// <summary>The time or condition that a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal double Time { get; private init; }

    internal Func<bool>? Condition { get; private init; }

    public static Wait Seconds(double seconds) => new() { Time = seconds };

    public static Wait Frames(int frames) => new() { Time = frames * Clock.Frame };

    /// <summary>Continues in the first frame in which the condition holds, or at once if it already does.</summary>
    public static Wait Until(Func<bool> condition) => Until(condition, every: Clock.Frame);

    public static Wait Until(Func<bool> condition, double every) => new() { Time = every, Condition = condition };
}
