/*
 * Gives each of the four boosters used on the board its own methods to select, check and use it,
 * which pass a fixed type to InLevel. A booster can be used without being selected first, but a
 * use that is accepted ends whatever selection there is.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using static Dornapel.Game.Foundation.Match3BoosterType;

namespace Dornapel.Game.PowerUps;

// Methods for one booster each. Those of InLevel take the booster as an argument.
public sealed partial class MyMatch3BoosterManager
{
    public void SetHammerBoosterSelection(bool isSelected) => SetSelection(TapBreaker, isSelected);
    /// <summary>
    /// This looks only at the square, not at the stock or a locked input, so UseHammerOn can still
    /// refuse.
    /// </summary>
    public bool CanUseHammerBoosterOn(MyBoardItemSquarePosition pos) => InLevel.CanUseOn(TapBreaker, pos);
    public bool UseHammerOn(MyBoardItemSquarePosition pos) => InLevel.UseOn(TapBreaker, pos);

    public void SetMultiColorBoosterHammerBoosterSelection(bool isSelected) => SetSelection(PowerGlove, isSelected);
    public bool CanUseMultiColorBoosterHammerOn(MyBoardItemSquarePosition pos) => InLevel.CanUseOn(PowerGlove, pos);
    public bool UseMultiColorBoosterHammerBoosterOn(MyBoardItemSquarePosition pos) => InLevel.UseOn(PowerGlove, pos);

    public void SetCrossBoosterSelection(bool isSelected) => SetSelection(CrossCutter, isSelected);
    public bool CanUseCrossBoosterHammerBoosterOn(MyBoardItemSquarePosition pos) => InLevel.CanUseOn(CrossCutter, pos);
    public bool UseCrossBoosterHammerBoosterOn(MyBoardItemSquarePosition pos) => InLevel.UseOn(CrossCutter, pos);

    public void SetBombBoosterSelection(bool isSelected) => SetSelection(GasBurst, isSelected);
    public bool CanUseBombBoosterHammerBoosterOn(MyBoardItemSquarePosition pos) => InLevel.CanUseOn(GasBurst, pos);
    public bool UsebombBoosterHammerBoosterOn(MyBoardItemSquarePosition pos) => InLevel.UseOn(GasBurst, pos);

    /// <summary>
    /// Switching off a booster that isn't selected does nothing: a call for the mallet leaves a
    /// selected glove alone. If the player has none of the booster, Select returns early and the
    /// earlier selection stays.
    /// </summary>
    private void SetSelection(Match3BoosterType tool, bool isSelected)
    {
        if (isSelected) InLevel.Select(tool);
        else if (InLevel.Selected == tool) InLevel.Deselect();
    }
}
