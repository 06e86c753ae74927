/*
 * Plays one scripted first move on early levels and checks which special sweet it makes. Each case
 * is repeated with many seeds, as the seed changes what falls in but must not change the result.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Levels;

public class FirstMoveTests
{
    private static readonly ClipLibrary Clips = new([], Log.Silent);

    [Theory]
    [InlineData(1, "2,3-2,2", DropItemType.None)]
    [InlineData(2, "3,5-3,4", DropItemType.RocketVertical)]
    [InlineData(3, "0,2-1,2", DropItemType.Bomb)]
    [InlineData(3, "7,2-6,2", DropItemType.Bomb)]
    [InlineData(4, "4,4-3,4", DropItemType.Propeller)]
    [InlineData(4, "4,6-5,6", DropItemType.Propeller)]
    [InlineData(5, "4,5-4,4", DropItemType.MultiColorBooster)]
    public void The_result_of_a_first_move_does_not_depend_on_what_falls(int number, string move, DropItemType expectedSpecial)
    {
        var file = Path.Combine(TestBoard.Assets, "levels", $"{number}.json");
        var data = LevelReader.Read(file, File.ReadAllText(file));
        for (var seed = 0ul; seed < 150; seed++)
        {
            var clock = new Clock();
            using var play = new MyCandyLevelMaster(data, seed, clock, Clips, Log.Silent);
            // Null means that nothing has matched yet, which differs from None, a match without a
            // special sweet.
            DropItemType? made = null;
            // Keeps only the first match. None also counts as set, so a bomb made later by falling
            // sweets can't replace it.
            play.Level.Events.Matched += special => made ??= special;
            play.InitMatch3LevelData();
            var refusedMoves = MoveScript.Run(play, clock.Advance, move);
            // A refused move would make the result below meaningless, so it fails first.
            Assert.Empty(refusedMoves);
            Assert.True(made == expectedSpecial, $"seed {seed} makes {made}");
        }
    }
}
