using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="AddCoinsCount">The number of coins that a won level adds.</param>
/// <param name="CheckPoint">From this number of coins on, the pig is heavy and hops less high.</param>
public sealed record SavingsData(
    int UnlockLevel = Globalvariables.PiggyBankUnlockLevel,
    int AddCoinsCount = Globalvariables.PiggyBankCoinGainAmount,
    int CheckPoint = 3000,
    int MaxGoldLimit = Globalvariables.PiggyBankStorageCapacity) : IFigures
{
    public static string File => "savings.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.AtLeast(UnlockLevel, 1, "unlockLevel"),
        .. Check.AtLeast(AddCoinsCount, 1, "addCoinsCount"),
        .. Check.AtLeast(CheckPoint, 0, "checkPoint"),
        .. Check.AtLeast(MaxGoldLimit, 1, "maxGoldLimit"),
    ];
}
