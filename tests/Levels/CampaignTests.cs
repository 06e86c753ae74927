/*
 * Holds the shipped levels against rules that a single level file can't show to be broken, such as
 * stars that pay for all rooms or outlines that differ. The levels are read once into a shared
 * list, and most tests search it for offenders and expect none, naming the level number in the
 * failure. Two tests look at one chosen level each, and one of these plays it.
 */
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.Levels;
using Dornapel.Game.Levels.Data;
using Dornapel.Game.LevelScreens;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Levels;

/// <summary>Rules for the game's own levels as a whole.</summary>
public class CampaignTests
{
    private static readonly AssetFiles Assets = new(TestBoard.Assets);
    /// <summary>
    /// Static fields are set in the order they are written: this one needs Assets, and All needs
    /// this one, so the order must stay.
    /// </summary>
    private static readonly LoadLevelFromScriptable Files = new(name => Assets.ReadIfThere($"levels/{name}"), Log.Silent);

    private static readonly List<(int Number, CandyLevelData Data)> All =
        [.. Enumerable.Range(1, Globalvariables.MaxPlayableLevel).Select(number => (number, Files.GetLevel(number)!))];

    [Fact]
    public void The_levels_pay_for_all_rooms()
    {
        // Two kinds of character with three areas each make six rooms.
        var rooms = from mode in (CharType[])[CharType.Character, CharType.Pet]
                    from number in Enumerable.Range(1, 3)
                    let area = new AreaId(mode, number)
                    select AreaContent.Read(area, ResourceAssetLoader.FolderOf(Assets, area), out _)!;
        var price = rooms.SelectMany(room => room.AreaTasks).Sum(task => task.StarCost);
        // The lower bound of 1 keeps the test from passing when no tasks were read and the price
        // is 0.
        Assert.InRange(price, 1, All.Sum(level => level.Data.rewardStar));
    }

    [Fact]
    public void A_levels_difficulty_mark_fits_what_it_pays()
    {
        foreach (var (number, level) in All)
        {
            // A goal of coins and the bonus mark must go together: either one without the other
            // fails.
            var isForCoins = level.targetItems.Exists(goal => goal.type == Match3TargetItemEnum.CoinObstacle);
            var isBonus = Files.GetLevelDifficulty(number) == CandyLevelDifficulty.Bonus;
            var stars = Files.IsSuperHardLevel(number) ? 2 : 1;
            // The number is on both sides only so that a failure tells which level it is.
            Assert.Equal((number, stars, isBonus), (number, level.rewardStar, isForCoins));
        }
    }

    [Fact]
    public void Every_card_that_introduces_an_item_has_its_picture()
    {
        // Only levels that show a card are checked. The fixed seed keeps any random choice of
        // picture the same in each run.
        var pictures = All.Select(level => level.Data.candyInfoData).Where(card => card.IsShowCandyInfo)
            .Select(card => Match3BoardItemSpriteHandler.Of(card, new(seed: 1)));
        Assert.All(pictures, picture => Assert.True(Assets.Has($"art/{picture}.svg"), picture));
    }

    [Fact]
    public void No_two_levels_have_the_same_outline()
    {
        // The key strings together the places of the base squares, such as "(0, 0)(1, 0)". Sweets
        // and obstacles aren't part of it, so levels that differ only in those count as alike.
        var alike = All.GroupBy(level => string.Concat(level.Data.squaresItem
            .Where(square => square.squareType == SquareEnum.Base).Select(square => (square.x, square.y))));
        Assert.Empty(
            alike.Where(levels => levels.Count() > 1).Select(levels => string.Join(" and ", levels.Select(level => level.Number))));
    }

    [Fact]
    public void No_level_has_a_nook_without_an_exit() =>
        Assert.Empty(All.SelectMany(level => Nooks.Find(level.Data).Select(nook => $"{level.Number} {nook}")));

    [Fact]
    public void No_level_has_a_square_that_always_stays_empty() =>
        Assert.Empty(All.SelectMany(level => UnfedSquares.Find(level.Data).Select(square => $"{level.Number} {square}")));

    [Fact]
    public void No_hidden_piece_sticks_out_of_its_ice()
    {
        // Looks at each square under each hidden piece and keeps those without an ice layer. The
        // test on the start of the name accepts thicker layers such as IceLayer2 too. Single
        // throws if a piece covers a place that the level doesn't list.
        var bare = from level in All
                   from piece in level.Data.ChocoKulfis
                   from place in BlockSquares.Of(piece.ChocoKulfiType, new(piece.x, piece.y))
                   let square = level.Data.squaresItem.Single(square => new MyBoardItemSquarePosition(square.x, square.y) == place)
                   where !square.obstaclesItemData.Exists(layer => $"{layer.obstacleType}".StartsWith("IceLayer", StringComparison.Ordinal))
                   select $"{level.Number} {place}";
        Assert.Empty(bare);
    }

    [Fact]
    public void Where_two_areas_touch_the_upper_one_feeds_the_lower_one()
    {
        // Sweets fall from the upper area into columns 1 to 5 of the lower one, so only its outer columns need spawners.
        var level = Files.GetLevel(88)!;
        // Rows count upwards, so endY is the top row of the lower area, and spawners at or below
        // it belong to that area.
        var topOfLowerArea = level.multiBoardBase[1].endY;
        var spawners = level.squaresItem.Where(square => square.spawn && square.y <= topOfLowerArea);
        Assert.Equal([0, 6], spawners.Select(square => square.x));
    }

    [Fact]
    public void A_bonus_level_is_won_with_its_last_move_and_pays_its_coins()
    {
        using var game = new DrivenGame { Level = 21 };
        // Taken before the level, because stars and coins are checked as differences.
        var before = game.Drive("home").Look;
        game.Drive("press Level").Expect(look => look.Texts.Contains("Bonus level"));
        game.Drive("press Play; win; home").Expect(look => look.Level == 22 && look.Stars == before.Stars + 1);
        const int coinsOfUsualWin = 30;
        // What is left after the usual 30 coins must come from the level itself. A gain of 45, for
        // example, would mean 15 coins found.
        var coinsFound = game.Look.Coins - before.Coins - coinsOfUsualWin;
        Assert.True(coinsFound > 10);
    }
}
