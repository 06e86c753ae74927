namespace Dornapel.Game.Economy;

/// <summary>
/// The packs that are offered one after another. The name of the last one bought is stored. A value divided by 100 is the pack's
/// <see cref="PackKind"/>.
/// </summary>
public enum StarterPackOptions
{
    StarterPack_Combo = 0,
    StarterPack = 1,
    Premium_StarterPack_Combo = 100,
    Premium_StarterPack = 101,
    Exclusive_StarterPack_Combo = 200,
    Exclusive_StarterPack = 201,
}
