namespace Dornapel.Game.Foundation;

/// <summary>What a won level can pay.</summary>
public enum ExchangeTypeEnum
{
    None = 0,
    Score = 1,
    Booster = 2,
    Unlimited = 3,
}
