namespace Dornapel.Game.Events.Season;

/// <summary>Where the week's booster feast stands.</summary>
public enum BoosterHarvestEventState
{
    NOT_ACTIVE = 0,
    ACTIVE = 1,
    COMPLETED = 2,
}
