namespace Dornapel.Game.UI;

/// <summary>The panels of a window that shows one of them at a time.</summary>
public enum SidePanels
{
    MainPanel,
    Coin,
    Booster,
}
