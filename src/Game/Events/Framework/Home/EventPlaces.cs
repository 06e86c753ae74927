namespace Dornapel.Game.Events.Framework;

/// <summary>The places where an event is shown.</summary>
[Flags]
public enum EventPlaces
{
    /// <summary>Only in the calendar and the inbox.</summary>
    None = 0,

    /// <summary>A round button beside the room.</summary>
    SideButton = 1,

    /// <summary>A card on the events page.</summary>
    Card = 2,

    /// <summary>A round button at the top of the events page.</summary>
    Entry = 4,
}
