/*
 * Runs complete levels against a real GameRoot and checks the steps of the play, the lives, coins
 * and stars, and the state of the board. Play builds a level from JSON, joins it to the player's
 * data and starts it. Until then moves the game clock in small ticks until the wanted step is
 * reached, so no test waits in real time. The tests act through the controls, offers and state of
 * the play, and read the results from the game's database. The fields hold one game and the latest
 * play, which Dispose closes in that order: play first, then game.
 */
using Dornapel.Game;
using Dornapel.Game.Board;
using Dornapel.Game.Engine;
using Dornapel.Game.Foundation;
using Dornapel.Game.Levels;
using Dornapel.Game.Play;
using Dornapel.Platform.Clips;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Time;
using Dornapel.Tests.Board;

namespace Dornapel.Tests.Levels;

/// <summary>
/// Plays whole levels, from the first look at the goals to the last coin. Squares are given as (column, row). Row 0 is the lowest.
/// </summary>
public sealed class WholePlayTests : IDisposable
{
    /// <summary>
    /// No test grants these coins: a new GameRoot is expected to start with them.
    /// </summary>
    private const int CoinsAtStart = 500;
    private const int CoinsForWinning = 30;

    private static readonly ClipLibrary Clips =
        ClipLibrary.Load(new(TestBoard.Assets), Log.Silent);

    /// <summary>
    /// The offers get dearer with each purchase. The middle one needs level 20, so that a test on a
    /// lower level can check that it is passed over.
    /// </summary>
    private static readonly CandyLevelOutOfMovesOffersInfo[] Offers =
    [
        new() { coinAmount = 300, moveCount = 5, TNTCount = 1 },
        new() { coinAmount = 350, moveCount = 5, minLevel = 20 },
        new() { coinAmount = 400, moveCount = 5 },
    ];

    private readonly GameRoot game = new();
    /// <summary>
    /// Collects each step the play reports, in order. It is not cleared when a test starts a second
    /// play.
    /// </summary>
    private readonly List<PlayStep> steps = [];
    /// <summary>
    /// Set by Play, which each test has to call, because Dispose uses this field without a null
    /// check.
    /// </summary>
    private MyCandyLevelMaster play = null!;

    private Clock Clock => game.Clocks.Game;

    private int Lives => game.MyDB.GetRewardData(RewardTypes.Life);

    private int Stars => game.MyDB.GetRewardData(RewardTypes.Star);

    private int Coins => game.MyDB.GetRewardData(RewardTypes.Coin);

    public void Dispose()
    {
        // Some tests have already closed the play themselves, so closing it twice must do no harm.
        play.Dispose();
        game.Dispose();
    }

    [Fact]
    public void A_win_is_paid_at_once_and_the_fireworks_afterwards()
    {
        Play("""
            { "moves": 6, "colours": "bgyr", "goals": { "RedColor": 3 },
              "board": ["......", "......", "..r...", "rr....", "......", "......"] }
            """, number: 2);
        // The life is taken as soon as the level starts, before the player can move.
        Assert.Equal(4, Lives);
        Until(PlayStep.Playing);
        // The red sweet at (2,3) moves down to (2,2), beside those at (0,2) and (1,2). That makes
        // three, which is the whole goal, and leaves 5 of the 6 moves.
        Assert.True(play.Level.Controls.OnSwap(new(2, 3), MyBoardItemSquarePosition.Down));
        Until(PlayStep.GoalsComplete);
        // Life, level, star and the fixed coins are booked before the fireworks begin, so they are
        // not lost if the player leaves during them. The coins from the fireworks are not included
        // yet.
        Assert.Equal((Lives: 5, CurrentLevel: 3, Stars: 1, Coins: CoinsAtStart + CoinsForWinning),
            (Lives, game.MyDB.CurrentLevel, Stars, Coins));
        Until(PlayStep.Won);
        Assert.Equal([PlayStep.Goals, PlayStep.Offers, PlayStep.Playing, PlayStep.GoalsMet, PlayStep.GoalsComplete, PlayStep.Bonus,
            PlayStep.Won], steps);
        // The bonus turns the unused moves into coins and so counts them down to zero.
        Assert.Equal(0, play.Moves.GetRemainingMoves);
        Assert.True(play.Goals.Coins!.ExtraCoinAmount >= 5, "Each of the five remaining moves brings a coin.");
        // Amount holds the fixed payment and the extra coins together. The star count is checked
        // again to show that the end of the fireworks does not pay a second one.
        Assert.Equal((CoinsAtStart + play.Goals.Coins.Amount, 1), (Coins, Stars));
        Assert.True(play.Level.IsAtRest);
    }

    [Theory]
    [InlineData(PlayStep.Bonus, true)]
    [InlineData(PlayStep.Bonus, false)]
    [InlineData(PlayStep.GoalsMet, false)]
    public void Skipping_the_fireworks_or_closing_the_game_pays_what_they_would_have_paid(PlayStep step, bool skips)
    {
        Play("""
            { "moves": 9, "colours": "bgyr", "goals": { "RedColor": 3 },
              "board": ["......", "......", "..r...", "rr....", "......", "......"] }
            """, number: 2, coinsPerSweet: 2);
        Until(PlayStep.Playing);
        play.Level.Controls.OnSwap(new(2, 3), MyBoardItemSquarePosition.Down);
        Until(step);
        // Too early to skip anything.
        play.State.SkipEnding();
        Assert.Equal(step, play.State.Step);
        // Once this time has passed, a skip during the bonus is accepted.
        Clock.Advance(0.8);
        if (skips) play.State.SkipEnding();
        // The play is closed before the long wait, so the coins cannot come from fireworks that
        // simply run to their end.
        play.Dispose();
        Clock.Advance(30);
        // Each of the 8 remaining moves brings a coin, and further special sweets bring a few more. All coins count twice.
        Assert.InRange(Coins - CoinsAtStart - CoinsForWinning, 2 * 8, 2 * 20);
    }

    /// <summary>
    /// A level whose only goal is coins counts as a bonus level, and pays 30 coins and a star. With
    /// no goals at all, winning pays neither, but coins collected on the way are still kept.
    /// </summary>
    [Theory]
    [InlineData("""{ "CoinObstacle": 1 }""", CoinsForWinning, 1)]
    [InlineData("{}", 0, 0)]
    public void Of_the_levels_without_goals_only_a_bonus_level_pays_for_the_win(string goals, int coins, int stars)
    {
        Play($$"""{ "moves": 3, "colours": "bgyr", "goals": {{goals}}, "board": ["......", "......", "......"] }""", number: 2);
        Until(PlayStep.Playing);
        // Sends one collected coin to the counter, and the next line gives it time to arrive
        // before the level is ended.
        play.Goals.CreateCoinItemTween(new(0, 0), CoinGiverTypeEnum.Chest);
        Clock.Advance(3);
        play.State.DebugEnd();
        Until(PlayStep.Won);

        // The counter's amount is shown when the level is won.
        Assert.Equal((Coins - CoinsAtStart, stars), (play.Goals.Coins!.Amount, Stars));
        // Without the extra coins, what remains is the payment for the win itself: 30 or 0.
        Assert.Equal(coins, play.Goals.Coins.Amount - play.Goals.Coins.ExtraCoinAmount);
    }

    /// <summary>
    /// The boards are tiny, crowded or partly empty, so that 40 remaining moves find few places or
    /// none. None of the colour lists contains r, so no chance match can meet the red goal early.
    /// </summary>
    [Theory]
    [InlineData("""["...", "...", "..."]""", "bgyp")]
    [InlineData("""[".........", ".........", "...*.*...", "....B....", "...*.*...", ".........", ".........", "........."]""", "bgy")]
    [InlineData("""["*#*#*", "#*#*#", "*#*#*"]""", "bgypo")]
    [InlineData("""["*___*", "_____", "..___"]""", "bgypo")]
    public void The_fireworks_end_on_every_board(string board, string colours)
    {
        for (var seed = 1ul; seed <= 5; seed++)
        {
            Play($$"""{ "moves": 40, "colours": "{{colours}}", "goals": { "RedColor": 1 }, "board": {{board}} }""", number: 9, seed);
            Until(PlayStep.Playing);
            var specialSweets = 0;
            play.Level.Events.PowerUpCreated += _ => specialSweets++;
            // Meets the goal without a swap, so that all 40 moves are left for the fireworks.
            play.Goals.AddToTargetItem(Match3TargetItemEnum.RedColor, 1);
            Until(PlayStep.Won);
            Assert.True(specialSweets == 0 || play.Level.Board.Count() > 10, "A board of ten squares or fewer gets no special sweets.");
            // Nothing may still be holding the board busy once the level is won.
            Assert.Empty(play.Level.Running.Current);
            Assert.True(play.Goals.Coins!.ExtraCoinAmount >= 40, "Each remaining move brings a coin, even without a place on the board.");
            // The next round replaces the field, and Dispose would then reach only the last play.
            play.Dispose();
        }
    }

    [Fact]
    public void With_one_move_left_two_simultaneous_swaps_can_win_together_and_with_unlimited_lives_a_win_gives_no_life_back()
    {
        // Starts from 4 lives instead of 5, so that a life wrongly given back would show.
        game.HeartRefillTimer.TakeLife();
        game.MyDB.Grant(RewardTypes.Unlimited_Life, 60);
        Play("""
            { "moves": 1, "colours": "bgyp", "goals": { "RedColor": 6 }, "board": ["........", "..r..r..", "rr....rr", "........"] }
            """, number: 2);
        Until(PlayStep.Playing);
        // Each swap completes a row of three reds, at columns 0 to 2 and 5 to 7, which makes the 6
        // of the goal. The clock stands still between them, so the second is accepted while the
        // first is still running.
        Assert.True(play.Level.Controls.OnSwap(new(2, 2), MyBoardItemSquarePosition.Down));
        Assert.True(play.Level.Controls.OnSwap(new(5, 2), MyBoardItemSquarePosition.Down));
        Until(PlayStep.GoalsMet);
        // The second swap must not take the counter below zero.
        Assert.Equal(0, play.Moves.GetRemainingMoves);
        Until(PlayStep.Won);
        Assert.Equal((Lives: 4, Coins: CoinsAtStart + play.Goals.Coins!.Amount), (Lives, Coins));
    }

    [Fact]
    public void Without_moves_the_play_waits_for_more_and_a_late_goal_still_wins()
    {
        // The swap matches three reds of the four needed. Since r is among the colours, the refill
        // could bring the fourth, so the test depends on its seed.
        Play("""
            { "moves": 1, "colours": "bgyr", "goals": { "RedColor": 4 },
              "board": ["......", "......", "..r...", "rr....", "......", "......"] }
            """, number: 3, seed: 2);
        Until(PlayStep.Playing);
        play.Level.Controls.OnSwap(new(2, 3), MyBoardItemSquarePosition.Down);
        Until(PlayStep.OutOfMoves);
        Assert.Equal(BoardStateEnum.Fail, play.Level.State);
        play.State.AddMoves(5);
        // The step changes at once, but the board stays locked until the new moves have flown to
        // the counter.
        Assert.Equal((Step: PlayStep.Playing, State: BoardStateEnum.Lock, GetRemainingMoves: 5),
            (play.State.Step, play.Level.State, play.Moves.GetRemainingMoves));
        Clock.Advance(Match3LimitsDataManager.FlightTime);
        Assert.Equal(BoardStateEnum.Unlocked, play.Level.State);
        // The last missing sweet flies to its goal.
        play.Level.Goals.CreateTween(new(0, 0), Match3TargetItemEnum.RedColor);
        Until(PlayStep.Won);
        // After the win, more moves and giving up change nothing.
        play.State.AddMoves(5);
        play.State.GiveUp();
        // The level number has gone from 3 to 4 just once, and the board still counts as complete.
        Assert.Equal((BoardStateEnum.Complete, 4), (play.Level.State, game.MyDB.CurrentLevel));
    }

    [Fact]
    public void Fast_presses_buy_moves_only_once_and_the_next_purchase_costs_more()
    {
        // Leaves 400 coins: enough for one purchase, but not for two.
        game.MyDB.Spend(RewardTypes.Coin, 100);
        Play("""
            { "moves": 1, "colours": "bgyr", "goals": { "RedColor": 99 },
              "board": ["......", "......", "..r...", "rr....", "......", "......"] }
            """);
        // Before the moves have run out, there is nothing to buy.
        Assert.False(play.Offers.Purchase_SpecialOffer());
        Until(PlayStep.Playing);
        play.Level.Controls.OnSwap(new(2, 3), MyBoardItemSquarePosition.Down);
        Until(PlayStep.OutOfMoves);
        Assert.True(play.Offers.Purchase_SpecialOffer());
        Assert.False(play.Offers.Purchase_SpecialOffer());
        // The first offer costs 300 of the 400 coins. The second press changes neither the coins
        // nor the moves.
        Assert.Equal((100, 5), (Coins, play.Moves.GetRemainingMoves));
        Clock.Advance(Match3LimitsDataManager.FlightTime);
        // The first offer also brings a bomb, which is on the board after its flight. Single fails
        // if there is none, or more than one.
        var boughtBomb = play.Level.Board.Single(square => square.Drop?.Type == DropItemType.Bomb).Pos;
        // With the limit at one move, setting off the bomb uses up the last one and leads to the
        // next offer.
        play.Moves.SetMoveLimit(1);
        Assert.True(play.Level.Controls.OnDoubleClick(boughtBomb));
        Until(PlayStep.OutOfMoves);
        // The offer for 350 coins begins at level 20.
        Assert.Equal(400, play.Offers.Current!.coinAmount);
        // 100 coins do not pay for an offer of 400, and the refusal leaves both coins and step as
        // they were.
        Assert.False(play.Offers.Purchase_SpecialOffer());
        Assert.Equal((100, PlayStep.OutOfMoves), (Coins, play.State.Step));
    }

    /// <summary>
    /// The same swap of three reds either meets the goal or merely uses up the only move, so both
    /// ways to end the play are covered.
    /// </summary>
    [Theory]
    [InlineData(3, PlayStep.GoalsMet)]
    [InlineData(99, PlayStep.OutOfMoves)]
    public void A_booster_picked_up_during_the_last_move_is_put_back_when_the_play_ends(int goal, PlayStep end)
    {
        Play($$"""{ "moves": 1, "goals": { "RedColor": {{goal}} }, "board": ["......", "..r...", "rr....", "......"] }""");
        Until(PlayStep.Playing);
        play.Level.Controls.OnSwap(new(2, 2), MyBoardItemSquarePosition.Down);
        Assert.True(play.Boosters.InLevel.Select(Match3BoosterType.TapBreaker));
        Until(end);
        Assert.Equal(Match3BoosterType.None, play.Boosters.InLevel.Selected);
    }

    [Fact]
    public void Giving_up_costs_only_one_life()
    {
        Play("""{ "moves": 5, "goals": { "RedColor": 4 }, "board": ["......", "......", "......"] }""");
        Until(PlayStep.Playing);
        // The second call must be ignored, and the wait gives any late effect time to show: 5
        // lives become 4, not 3.
        play.State.GiveUp();
        play.State.GiveUp();
        Clock.Advance(10);
        Assert.Equal((Lives: 4, CurrentLevel: 1, Step: PlayStep.Lost), (Lives, game.MyDB.CurrentLevel, play.State.Step));
    }

    [Fact]
    public void Areas_are_shown_and_then_played_one_after_another()
    {
        // Area 1 is the lower half, rows 0 to 3, and area 2 the upper, rows 5 to 8, with a row of
        // holes between them. In each, the swap makes a red match right above the box in the left
        // corner, which breaks it.
        Play("""
            {
              "moves": 30, "colours": "bgyr", "goals": { "SimpleBox": 2 },
              "multiBoardBase": [
                { "index": 1, "startX": 0, "startY": 0, "endX": 5, "endY": 3, "isSeparated": true },
                { "index": 2, "startX": 0, "startY": 5, "endX": 5, "endY": 8, "isSeparated": true }
              ],
              "board": ["......", "..r...", "rr....", "#.....", "      ", "......", "..r...", "rr....", "#....."]
            }
            """);
        Until(PlayStep.Playing);
        Assert.Equal(1, play.Level.Board.ActiveArea.Index);
        Assert.True(play.Level.Controls.OnSwap(new(2, 2), MyBoardItemSquarePosition.Down));
        // Leaves time for the first area to finish and the board to move on to the next.
        Clock.Advance(10);
        Assert.Equal((2, BoardStateEnum.Unlocked), (play.Level.Board.ActiveArea.Index, play.Level.State));
        Assert.True(play.Level.Controls.OnSwap(new(2, 7), MyBoardItemSquarePosition.Down));
        Until(PlayStep.Won);
    }

    [Theory]
    [InlineData(5, false, 4)]
    [InlineData(4, true, 4)]
    // In the first level, the last life stays.
    [InlineData(1, false, 1)]
    public void A_board_that_no_reshuffle_can_save_neither_costs_nor_gives_a_life(int lives, bool isUnlimited, int livesDuringPlay)
    {
        // The lives have to be set before Play, which takes one as it starts the level.
        game.HeartRefillTimer.SetLifeAmount(lives);
        if (isUnlimited) game.MyDB.Grant(RewardTypes.Unlimited_Life, 60);
        Play("""
            { "moves": 9, "colours": "bgyr", "goals": { "WoodenBox": 2 }, "legend": { "w": "WoodenBox1" },
              "board": ["cwc", "cwc", "www"] }
            """);
        Assert.Equal(livesDuringPlay, Lives);
        Until(PlayStep.Stuck);
        // A life that was taken comes back, so 4 becomes 5 again. Where none was taken, none is
        // added: the single life stays 1.
        Assert.Equal((lives, 1), (Lives, game.MyDB.CurrentLevel));
    }

    [Fact]
    public void Squares_left_empty_by_a_level_are_filled_before_the_first_move()
    {
        // The underscores are squares that start without a sweet.
        Play("""{ "moves": 9, "colours": "bgyr", "goals": { "RedColor": 99 }, "board": ["_..._", "._.__", "....."] }""");
        Until(PlayStep.Playing);
        Assert.DoesNotContain(play.Level.Board.GetAllSquares, square => square.IsEmpty);
    }

    /// <summary>
    /// Starts a level for a player who has just reached the given number, so a win moves
    /// CurrentLevel to number + 1. The life is already taken when this returns.
    /// </summary>
    private void Play(string level, int number = 1, ulong seed = 1, int coinsPerSweet = 1)
    {
        var data = LevelReader.Read("test", level);
        var results = new MyMatch3LevelResultTracker(game.MyDB, game.GameConfigManager, game.Calendar);
        var score = new MyMockScoreManager(game.MyDB, game.SPrefs, new(readFile: _ => null, Log.Silent));
        score.SetLevelCheat(number);
        var terms = new PlayTerms
        {
            LevelNumber = number,
            CoinsPerSweet = coinsPerSweet,
            Stakes = new PlayerStakes(game, results, score, data.totalMoves),
            Offers = Offers,
        };
        play = new(data, seed, Clock, Clips, Log.Silent, terms);
        // Subscribes before the start, or the first step would be missing from the list.
        play.State.StepChanged += steps.Add;
        play.State.PlayLevel();
    }

    /// <summary>
    /// Returns at once if the play is already at the step. Otherwise it looks every 0.1 seconds of
    /// game time and fails after 1200 ticks, or 120 seconds. A step that begins and ends within one
    /// tick is not seen.
    /// </summary>
    private void Until(PlayStep step)
    {
        for (var i = 0; play.State.Step != step; i++)
        {
            // The owners of the current holds go into the failure message, to show what keeps the
            // play from moving on.
            var holds = play.Level.Running.Current.Select(hold => hold.Owner);
            Assert.True(
                i < 1200, $"{step} never comes. The play is at {play.State.Step}, {BoardSnapshot.Of(play, "test", 1)}, "
                + $"{string.Join(", ", holds)}");
            Clock.Advance(0.1);
        }
    }
}
