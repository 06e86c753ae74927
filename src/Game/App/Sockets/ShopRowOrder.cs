namespace Dornapel.Game.App;

/// <summary>The position of a feature's row in the shop.</summary>
public static class ShopRowOrder
{
    public const int AbovePacks = 0;
    public const int BelowPacks = 1000;
}
