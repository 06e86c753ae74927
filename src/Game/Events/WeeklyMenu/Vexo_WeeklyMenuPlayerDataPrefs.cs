using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>The player's progress in a challenge. The names and order of the properties are those of the stored text.</summary>
public sealed record Vexo_WeeklyMenuPlayerDataPrefs
{
    public EventsNames eventName { get; init; }

    /// <summary>The number of days on which the player took part.</summary>
    public int participationCount { get; init; }

    public int currentEventProgress { get; init; }

    public string lastEventParticipatedDay { get; init; } = "";

    public bool isEventRewardCollected { get; init; }
}
