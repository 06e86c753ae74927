namespace Dornapel.Game.Events.Competitive;

/// <summary>The state of the match in the cloud record.</summary>
public enum LightningClashEventMatchState
{
    NONE = 0,
    READY_TO_START_MATCH = 1,
    MATCH_ONGOING = 2,
    MATCH_COMPLETED = 3,
}
