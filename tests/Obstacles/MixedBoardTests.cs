using Dornapel.Game.Board;
using Dornapel.Platform.Chance;
using Dornapel.Tests.Board;
using static Dornapel.Game.Board.MyBoardItemSquarePosition;

namespace Dornapel.Tests.Obstacles;

public class MixedBoardTests
{
    private static readonly string[] Things =
    [
        .. ObstacleKinds.Everything.Where(kind => kind.Type != ObstacleItemType.ItemBlockPlaceholderEnum && !kind.IsStaticObstacle)
            .Select(kind => kind.HideDrop ? kind.Name : $"{kind.Name} RedColor"),
        "PinkJelly2 PinkFruit", "PinkJelly5 Bomb", "CrossRope1 FlyBalloon2", "IceObstacleLayer2 Penguin",
        .. Enum.GetNames<DropItemType>().Where(name => DropKinds.Exists(Enum.Parse<DropItemType>(name))),
    ];

    [Fact]
    public void Any_mix_comes_to_rest_and_repeats_with_its_seed()
    {
        for (ulong seed = 0; seed < 60; seed++) Assert.Equal(Play(seed), Play(seed));
    }

    private static string Play(ulong seed)
    {
        var chance = new Dice(seed);
        var letters = Enumerable.Range(0, 12).Select(letter => (char)('\u0391' + letter)).ToList();
        var legend = string.Join(", ", letters.Select(letter => $"{letter} {chance.Pick(Things)}"));
        var rows = Enumerable.Range(0, 8).Select(_ => string.Concat(Enumerable.Range(0, 8).Select(_ => chance.Next(4) == 0 ? chance.Pick(letters) : '?'))).ToArray();
        var board = new TestBoard(rows, seed, legend: legend, exits: "3,0 4,0", goals: Enum.GetValues<Match3TargetItemEnum>());
        var story = new HashCode();
        for (var move = 0; move < 40; move++)
        {
            var pos = new MyBoardItemSquarePosition(chance.Next(8), chance.Next(8));
            if (!board.Level.Controls.OnDoubleClick(pos)) board.Level.Controls.OnSwap(pos, chance.Pick(FourNeighbours));
            board.Level.Clock.Advance(chance.Next() * 0.5);
            if (move % 4 != 0) continue;
            board.Rest().AssertAtRest($"seed {seed}, move {move}, {legend}");
            story.Add(board.Level.Board.Fingerprint());
        }
        Assert.Empty(board.Warnings);
        return $"seed {seed}: {story.ToHashCode()}";
    }
}
