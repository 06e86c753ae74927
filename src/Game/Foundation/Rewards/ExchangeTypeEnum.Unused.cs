namespace Dornapel.Game.Foundation;

/// <summary>The kinds of payment for a won level.</summary>
public enum ExchangeTypeEnum
{
    None = 0,
    Score = 1,
    Booster = 2,
    Unlimited = 3,
}
