namespace Dornapel.Game.Events.Season;

/// <summary>How a slot shows what it holds.</summary>
public enum SeasonPassRewardType
{
    SINGLE = 0,
    DOUBLE = 1,
    GIFTBOX = 2,
}
