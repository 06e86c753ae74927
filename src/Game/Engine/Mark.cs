namespace Dornapel.Game.Engine;

/// <summary>The marks inside clips that rules wait for.</summary>
public static class Mark
{
    /// <summary>The item is nearly gone, and its square can be used again.</summary>
    public const string NearEnd = "near end";

    /// <summary>The items in the squares above may fall.</summary>
    public const string StartFall = "start fall";

    /// <summary>A coin, a letter or a ladybug comes out.</summary>
    public const string Release = "release";
}
