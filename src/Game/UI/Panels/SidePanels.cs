namespace Dornapel.Game.UI;

/// <summary>The tabs of the endless treasure.</summary>
public enum SidePanels
{
    MainPanel,
    Coin,
    Booster,
}
