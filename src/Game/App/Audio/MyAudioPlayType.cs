namespace Dornapel.Game.App;

/// <summary>When a new play of a sound counts as a repeat. All repeats share one voice, so each cuts off the previous repeat.</summary>
public enum MyAudioPlayType
{
    /// <summary>Never. Each play has its own voice.</summary>
    Multiple,

    /// <summary>While the first play can still be heard.</summary>
    Single,

    /// <summary>If the sound was already played in the same frame.</summary>
    Frame,
}
