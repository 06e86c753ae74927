using Dornapel.Game.Blocks;
using Dornapel.Game.Board;
using Dornapel.Platform.Chance;
using static Dornapel.Game.Board.TriggeredSourceType;
using Goal = Dornapel.Game.Board.Match3TargetItemEnum;

namespace Dornapel.Tests.Blocks;

public class IceTests
{
    [Fact]
    public void A_kulfi_shows_through_thin_ice_and_is_freed_with_the_last_layer()
    {
        // The kulfi lies under both letters: "k" marks its right end.
        var board = new BlockBoard("###|ak#|###", blocks: "", "ChocoKulfi 1, IceLayer 2", """
            "a": "RedColor IceLayer2", "k": "BlueColor IceLayer2 ChocoKulfi2x1H", "#": "WoodenBox3"
            """);
        var ice = board.Level.HiddenPieces!;
        Assert.True(ice.IsHidden(ice.ChocoKulfis[0]));
        // Only the second hit counts: a match beside the ice does nothing to it, and the mallet comes too soon.
        board.Hit(0, 1, Neighbor).Hit(0, 1, Match).Hit(0, 1, Mallet);
        Assert.Equal(ObstacleItemType.IceLayer1, ice.GetIceObstacle(new(0, 1))!.Type);
        Assert.False(ice.IsHidden(ice.ChocoKulfis[0]));
        // The ice of a square counts towards the goal once its last layer is gone.
        board.Hit(1, 1).Wait(0.5).Hit(1, 1).Rest();
        Assert.Equal(0, board[Goal.ChocoKulfi]);
        Assert.Equal(1, board[Goal.IceLayer]);
        board.Hit(0, 1).Rest();
        Assert.Equal(1, board[Goal.ChocoKulfi]);
        Assert.Equal(2, board[Goal.IceLayer]);
        Assert.Empty(ice.ChocoKulfis);
        Assert.True(board.Level.Board[0, 1].IsEmpty && board.Level.Board[1, 1].IsEmpty);
    }

    [Fact]
    public void A_bucket_puts_no_ice_on_a_locked_square()
    {
        var board = new BlockBoard(
            "....|.KK.|.KK.|....", """ "K": { "SquareGroupBlockType": "ChocoKulfiBlock", "durability": 1, "itemAmount": 1 } """);
        var ice = (MyChocoKulfiManager)board.Level.HiddenPieces!;
        ice.LockIce(new(0, 0), "a test");
        ice.LockIce(new(3, 3), "a test").Release();
        board.Hit(1, 1).Wait(0.4);
        Assert.Equal([new(0, 0)], board.Level.Board.Select(square => square.Pos).Where(pos => ice.GetIceObstacle(pos) is null));
    }

    [Fact]
    public void A_bucket_freezes_the_squares_around_it_and_hides_its_kulfis_or_releases_them_at_once()
    {
        const int SquaresInReach = 4 + 4 * 4 + 4; // the bucket's own, four on each side, and the corners
        for (var seed = 0ul; seed < 40; seed++)
        {
            // Up to six of eight squares have a chest, and so no ice.
            var chestsInEight = (int)seed % 7;
            var chance = new Dice(seed);
            var rows = Enumerable.Range(0, 8).Select(_ => new string('.', 8).ToCharArray()).ToList();
            foreach (var row in rows)
                for (var column = 0; column < row.Length; column++)
                    if (chance.Next(8) < chestsInEight) row[column] = '#';
            foreach (var (x, y) in ((int, int)[])[(3, 3), (4, 3), (3, 4), (4, 4)]) rows[y][x] = 'K';
            var board = new BlockBoard(string.Join('|', rows.Select(row => new string(row))),
                """ "K": { "SquareGroupBlockType": "ChocoKulfiBlock", "durability": 1, "itemAmount": 7 } """, "ChocoKulfi 7",
                    """ "#": "ChestObstacle1" """, seed);
            var ice = board.Level.HiddenPieces!;

            board.Hit(3, 3).Wait(1);

            var frozen = board.Level.Board.Select(square => square.Pos).Where(pos => ice.GetIceObstacle(pos) is not null).ToList();
            var chestsInReach = board.Level.Board.Count(square => square.HasObstacleItem && IsInReach(square.Pos));
            Assert.Equal(SquaresInReach - chestsInReach, frozen.Count);
            Assert.Equal(7, ice.ChocoKulfis.Count + board[Goal.ChocoKulfi]);
            var covered = ice.ChocoKulfis.SelectMany(piece => piece.TemplatePositions).ToList();
            Assert.Distinct(covered);
            Assert.All(covered, pos => Assert.Contains(pos, frozen));
            // Without chests there is room for every kulfi.
            if (chestsInEight == 0) Assert.Equal(7, ice.ChocoKulfis.Count);
        }

        // The bucket's own squares, the two rows beside each of its sides, and one square at each corner.
        static bool IsInReach(MyBoardItemSquarePosition pos)
        {
            var dx = Math.Max(Math.Max(3 - pos.SquareCol, pos.SquareCol - 4), 0);
            var dy = Math.Max(Math.Max(3 - pos.SquareRow, pos.SquareRow - 4), 0);
            return (dx, dy) is (0, <= 2) or ( <= 2, 0) or (1, 1);
        }
    }
}
