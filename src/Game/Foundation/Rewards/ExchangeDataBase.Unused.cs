/*
 * Builds a payment for a won level and turns it into text. Coins and stars share the type Score,
 * so only SubType, 1 or 2, tells them apart.
 */
namespace Dornapel.Game.Foundation;

/// <summary>A single payment for a won level.</summary>
public readonly record struct ExchangeDataBase(ExchangeTypeEnum Type, int SubType, int Value)
{
    public static ExchangeDataBase Coins(int amount) => new(ExchangeTypeEnum.Score, SubType: 1, amount);

    public static ExchangeDataBase Stars(int amount) => new(ExchangeTypeEnum.Score, SubType: 2, amount);

    public string ExchangeToString() =>
        LumoUtilities.stringArrayToString("Type : ", Type, " / ", "SubType : ", SubType, " / ", "Value : ", Value);
}
