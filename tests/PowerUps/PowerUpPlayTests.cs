using Dornapel.Game.Board;
using Dornapel.Game.PowerUps;
using Dornapel.Platform.Chance;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.PowerUps;

public class PowerUpPlayTests
{
    [Fact]
    public void Boards_full_of_special_sweets_come_to_rest()
    {
        for (ulong seed = 0; seed < 40; seed++)
        {
            var chance = new Dice(seed);
            var rows = Enumerable.Range(0, 9).Select(_ => string.Concat(Enumerable.Range(0, 9).Select(_ => " ##???????BB--IIPPP**"[chance.Next(21)]))).ToArray();
            var board = new TestBoard(rows, seed);
            for (var move = 0; move < 30; move++)
            {
                var (column, row) = (chance.Next(9), chance.Next(9));
                if (chance.Next(2) == 0) board.Tap(column, row);
                else board.Swap(column, row, chance.Pick(FourNeighbours));
                board.Level.Clock.Advance(chance.Next() * 0.4);
                if (move % 5 == 0) board.Rest();
            }
            board.Rest();
            board.AssertAtRest($"seed {seed}");
        }
    }
}
