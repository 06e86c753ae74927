namespace Dornapel.Game.Economy;

/// <summary>The packs that are offered in turn. The name of the one last bought is stored; the hundreds say how grand it looks.</summary>
public enum StarterPackOptions
{
    StarterPack_Combo = 0,
    StarterPack = 1,
    Premium_StarterPack_Combo = 100,
    Premium_StarterPack = 101,
    Exclusive_StarterPack_Combo = 200,
    Exclusive_StarterPack = 201,
}
