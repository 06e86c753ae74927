namespace Dornapel.Game.Events.Season;

/// <summary>The state of the week's booster feast.</summary>
public enum BoosterHarvestEventState
{
    NOT_ACTIVE = 0,
    ACTIVE = 1,
    COMPLETED = 2,
}
