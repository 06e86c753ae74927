using Dornapel.Game.Foundation;

namespace Dornapel.Game.Economy;

/// <param name="AddCoinsCount">What a won level puts into the pot.</param>
/// <param name="CheckPoint">From here on the pot looks well fed.</param>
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
