namespace Dornapel.Game.Engine;

/// <summary>The marks inside clips that rules wait for.</summary>
public static class Mark
{
    /// <summary>Nearly gone: the square is free for what comes next.</summary>
    public const string NearEnd = "near end";

    /// <summary>What stands above may fall.</summary>
    public const string StartFall = "start fall";

    /// <summary>Something comes out: a coin, a letter, a ladybug.</summary>
    public const string Release = "release";
}
