namespace Dornapel.Game.Economy;

/// <summary>The keys of an older scheme of starter packs. Nothing reads them, but the first is still written.</summary>
public static class Vexo_StarterPackStaticVariables
{
    public const string StarterPackLevelKey = nameof(StarterPackLevelKey);

    /// <summary>The value that is stored under <see cref="StarterPackLevelKey"/>.</summary>
    public const int UnreadValue = 7;

    public static readonly IReadOnlyList<string> Keys =
    [
        StarterPackLevelKey, "StarterPackInterstitialKey", "StarterPackPurchaseKey", "StarterPackFirstTimeKey",
        "StarterPackInterstitialFirstTimeKey",
    ];
}
