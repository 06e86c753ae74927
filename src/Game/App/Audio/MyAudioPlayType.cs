namespace Dornapel.Game.App;

/// <summary>How a sound that plays again gets its voice. Repeats share one voice, so each cuts off the one before.</summary>
public enum MyAudioPlayType
{
    /// <summary>Each play has its own voice.</summary>
    Multiple,

    /// <summary>A play is a repeat while the first one can still be heard.</summary>
    Single,

    /// <summary>A play is a repeat within the same frame.</summary>
    Frame,
}
