namespace Dornapel.Platform.Time;

/// <summary>What a routine waits for before its next step.</summary>
public readonly struct Wait
{
    internal double Time { get; private init; }

    internal Func<bool>? Condition { get; private init; }

    public static Wait Seconds(double seconds) => new() { Time = seconds };

    public static Wait Frames(int frames) => new() { Time = frames * Clock.Frame };

    /// <summary>Goes on in the first frame in which the condition holds; at once when it holds already.</summary>
    public static Wait Until(Func<bool> condition) => Until(condition, every: Clock.Frame);

    public static Wait Until(Func<bool> condition, double every) => new() { Time = every, Condition = condition };
}
