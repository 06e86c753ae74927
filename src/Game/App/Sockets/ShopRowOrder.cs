namespace Dornapel.Game.App;

/// <summary>Where a feature's row stands in the shop.</summary>
public static class ShopRowOrder
{
    public const int AbovePacks = 0;
    public const int BelowPacks = 1000;
}
