namespace Dornapel.Game.App;

/// <summary>Decides which plays of a sound are repeats. All repeats share one voice, so each cuts off the one before.</summary>
public enum MyAudioPlayType
{
    /// <summary>No play is a repeat.</summary>
    Multiple,

    /// <summary>Further plays are repeats until the first one has ended.</summary>
    Single,

    /// <summary>Further plays in the same frame are repeats.</summary>
    Frame,
}
