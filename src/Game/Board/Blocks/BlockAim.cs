namespace Dornapel.Game.Board;

/// <summary>The values from which a flyer's score for one square of a block is worked out.</summary>
/// <param name="OtherScore">The score of everything else on the square.</param>
/// <param name="Step">The step from the block's main square to this one.</param>
/// <param name="HitsLeft">The hits that the block still takes, without those on their way.</param>
/// <param name="Weight">The factor for the block's goal; 0 if nothing needs the block.</param>
public readonly record struct BlockAim(int OtherScore, MyBoardItemSquarePosition Step, int HitsLeft, int Weight)
{
    public bool IsMain => Step == new MyBoardItemSquarePosition(0, 0);
}
