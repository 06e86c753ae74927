using Dornapel.Game.Events.Framework;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>How the player stands in one challenge: names and order are those of the stored text.</summary>
public sealed record Vexo_WeeklyMenuPlayerDataPrefs
{
    public EventsNames eventName { get; init; }

    /// <summary>On so many days it was entered.</summary>
    public int participationCount { get; init; }

    public int currentEventProgress { get; init; }

    public string lastEventParticipatedDay { get; init; } = "";

    public bool isEventRewardCollected { get; init; }
}
