namespace Dornapel.Game.Events.Competitive;

/// <summary>How the match of the record in the cloud stands.</summary>
public enum LightningClashEventMatchState
{
    NONE = 0,
    READY_TO_START_MATCH = 1,
    MATCH_ONGOING = 2,
    MATCH_COMPLETED = 3,
}
