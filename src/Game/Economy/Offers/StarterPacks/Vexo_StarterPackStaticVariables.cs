namespace Dornapel.Game.Economy;

/// <summary>The keys of an older scheme of starter packs. Saves may hold them, but nothing reads them.</summary>
public static class Vexo_StarterPackStaticVariables
{
    public const string StarterPackLevelKey = nameof(StarterPackLevelKey);

    /// <summary>The value that is stored under <see cref="StarterPackLevelKey"/>.</summary>
    public const int UnreadLevels = 7;

    public static readonly IReadOnlyList<string> Keys =
    [
        StarterPackLevelKey, "StarterPackInterstitialKey", "StarterPackPurchaseKey", "StarterPackFirstTimeKey",
        "StarterPackInterstitialFirstTimeKey",
    ];
}
