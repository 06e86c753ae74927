namespace Dornapel.Game.Events.Season;

/// <summary>The player's latest rush, as it is stored.</summary>
public sealed class Vexo_CookRushEventPlayerData
{
    public int participationCount { get; set; }

    /// <summary>The sweets collected in all stages together.</summary>
    public int currentEventProgress { get; set; }

    public string lastEventParticipatedDay { get; set; } = "";

    public string lastEventCompletedDay { get; set; } = "";

    public List<string> eventRewardCollectionKeys { get; set; } = [];

    /// <summary>Whether the player has yet to see the greeting.</summary>
    public bool isEventNewParticipated { get; set; }

    /// <summary>Whether the player has seen the result, or needn't see it.</summary>
    public bool isEventEndInitialized { get; set; }
}
