namespace Dornapel.Game.Events.Season;

/// <summary>The player's latest rush, as it is stored.</summary>
public sealed class Vexo_CookRushEventPlayerData
{
    public int participationCount { get; set; }

    /// <summary>Over all stages.</summary>
    public int currentEventProgress { get; set; }

    public string lastEventParticipatedDay { get; set; } = "";

    public string lastEventCompletedDay { get; set; } = "";

    public List<string> eventRewardCollectionKeys { get; set; } = [];

    /// <summary>The player has not yet been greeted.</summary>
    public bool isEventNewParticipated { get; set; }

    /// <summary>Every stage is claimed, or the player has been told how far he came.</summary>
    public bool isEventEndInitialized { get; set; }
}
