namespace Dornapel.Game.Economy;

/// <summary>What an older scheme of starter packs has stored. Saves may hold these keys, and nothing reads them.</summary>
public static class Vexo_StarterPackStaticVariables
{
    public const string StarterPackLevelKey = nameof(StarterPackLevelKey);
    public const int Levels = 7;

    public static readonly IReadOnlyList<string> Keys =
    [
        StarterPackLevelKey, "StarterPackInterstitialKey", "StarterPackPurchaseKey", "StarterPackFirstTimeKey",
        "StarterPackInterstitialFirstTimeKey",
    ];
}
