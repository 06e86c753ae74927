namespace Dornapel.Game.Economy;

// Members that nothing calls. The rest of each class is in its own file.

public sealed partial class DailyBonusPanel
{
    /// <summary>Shows or hides the cross. A lesson may hide it, so that the player can't close the panel.</summary>
    public void CloseBtnStatus(bool isShown) => Cross!.IsVisible = isShown;
}
