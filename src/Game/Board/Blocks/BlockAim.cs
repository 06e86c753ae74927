namespace Dornapel.Game.Board;

/// <summary>What a flyer weighs when it looks at one square of a block.</summary>
/// <param name="Total">What else lies on the square is worth.</param>
/// <param name="Step">The way there from the block's main square.</param>
/// <param name="HitsLeft">How many more hits the block takes, less those on their way.</param>
/// <param name="Weight">What its goal makes of a value; 0 when no goal needs the block.</param>
public readonly record struct BlockAim(int Total, MyBoardItemSquarePosition Step, int HitsLeft, int Weight)
{
    public bool IsMain => Step == MyBoardItemSquarePosition.Self;
}
