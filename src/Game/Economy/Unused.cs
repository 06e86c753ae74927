namespace Dornapel.Game.Economy;

// Given names that nothing calls. What the game does stands in each class's own file.

public sealed partial class DailyBonusPanel
{
    /// <summary>Without its cross the panel can't be closed by the player: for a lesson.</summary>
    public void CloseBtnStatus(bool isShown) => Cross!.IsVisible = isShown;
}
