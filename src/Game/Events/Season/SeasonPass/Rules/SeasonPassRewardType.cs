namespace Dornapel.Game.Events.Season;

/// <summary>How a slot shows its rewards.</summary>
public enum SeasonPassRewardType
{
    SINGLE = 0,
    DOUBLE = 1,
    GIFTBOX = 2,
}
