/*
 * Brings the player of a small test game to a point where something is offered, such as the
 * level's panel, the end of the moves or a missing booster, and checks price and gift by counting
 * moves, coins, lives and stock. The stock is set first, in the plug passed to NewGame or at home,
 * and buttons are then pressed by text commands. Where advertisements matter, InstantAds is
 * plugged in, and some tests replace level-road.json to fix the rewards and packs.
 */
using Dornapel.Game.App;
using Dornapel.Game.Board;
using Dornapel.Game.Foundation;
using Dornapel.Game.LevelScreens;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Time;

namespace Dornapel.Tests.LevelScreens;

// Offers on the way through a level: moves, boosters and lives.
public sealed partial class LevelRoadTests
{
    /// <summary>
    /// Within one try, playing on costs 200 coins at first and 300 the next time. The new try must
    /// ask for 200 again, so the raised price may not outlive the try in which it was paid.
    /// </summary>
    [Fact]
    public void Another_try_after_a_loss_offers_extra_moves_and_resets_the_price_of_playing_on()
    {
        using var game = NewGame(level: 12, app => app.Ui.Ads = new InstantAds());
        // "back" leads from the offer to the question whether to give up, and then to the offer again.
        game.Drive($"{Enter}; lose; press Play on; wait 1; lose; back").Expect(look => look.Texts.Contains("You'll lose a life"));
        game.Drive("back").Expect(look => look.Controls.Contains("+3 moves"));
        game.Drive("back; press Give up; press Try again")
            .WaitUntil(() => game.App.Ui.Panels is [LevelStartExtraMovePopup]).Drive("press Watch");

        var play = game.App.Scene.Play!;
        // Each try takes a life when it starts.
        Assert.Equal((GetRemainingMoves: play.Moves.GetInitialMoves + 3, coinAmount: 200, Lives: 5 - 2),
            (play.Moves.GetRemainingMoves, play.Offers.Current!.coinAmount, game.Look.Lives));
    }

    /// <summary>
    /// With two rewards, the third advertisement wraps around to the first: 7 coins, a star, and 7
    /// coins again, so the coins go from 500 to 507, stay there, and reach 514.
    /// </summary>
    [Fact]
    public void Rewards_for_advertisements_start_over_after_the_last_one()
    {
        using var game = NewGame(level: 12, app => app.Ui.Ads = new InstantAds());
        game.Data["level-road.json"] = """{ "randomBoosters": [], "match3BoosterTypes": [], "watchRewards": { "Coin": 7, "Star": 1 } }""";
        foreach (var stock in new[] { (500 + 7, 0), (500 + 7, 1), (500 + 7 + 7, 1) })
        {
            // Watch also starts the level. The "home" of the next round leaves it again, which
            // costs a life but no coins.
            game.Drive("home; press Level; press Watch").WaitUntil(() => game.App.Scene.Play is not null);
            Assert.Equal(stock, (game.Look.Coins, game.Look.Stars));
        }
    }

    /// <summary>
    /// After Skip the lesson is gone. After the purchase, pressing the booster again selects it,
    /// and the lesson moves on to its target. The win at the end shows that neither way leaves the
    /// level blocked.
    /// </summary>
    [Theory]
    [InlineData("press Skip")]
    [InlineData("press TapBreaker; press Buy; wait 3; press TapBreaker")]
    public void A_lesson_waits_until_the_player_buys_the_missing_booster_or_skips_the_lesson(string steps)
    {
        using var game = NewGame(level: 10);
        game.Drive("home").Game.MyDB.SaveRewardData(RewardTypes.TapBreaker, 0);
        // The lesson first asks the player to select the booster, and then to use it on a target.
        game.Drive("press Level; press Play").WaitUntil(() => game.App.Scene.Play?.Lesson.Shown is { Booster: not 0, Target: null }, 30);
        game.Drive($"{steps}; wait 1");
        Assert.True(game.App.Scene.Play!.Lesson.Shown is null or { Target: not null });
        game.Drive("win");
    }

    /// <summary>
    /// One of the three magic bowls must be used up. Three left would mean that the choice was lost
    /// on the way through the lesson.
    /// </summary>
    [Fact]
    public void A_booster_chosen_for_the_second_level_is_used_after_that_levels_lesson()
    {
        using var game = NewGame(level: 2);
        game.Drive("home; press Level; press MagicBowl; press Play; win");
        Assert.Equal(3 - 1, game.Game.MyDB.GetRewardData(RewardTypes.MagicBowl));
    }

    /// <summary>
    /// At 9 the robot takes a tenth offer and gets 5 moves. At 10 it takes none, moves on and stays
    /// at 0 moves. The 500 coins are untouched in both cases.
    /// </summary>
    [Theory]
    [InlineData(9, false)]
    [InlineData(10, true)]
    public void A_robot_takes_ten_free_offers_and_then_moves_on(int taken, bool movesOn)
    {
        var robot = new Robot { ExtraChanceTakenCounter = taken };
        using var game = Playing(NewGame(level: 12, app => app.Find<LevelRoadFeature>()!.Road.AutoPlay = robot));
        var play = game.App.Scene.Play!;
        // Allows one move and uses it at once, so the level runs out of moves without a real swap.
        play.Moves.SetMoveLimit(1);
        play.Moves.TriggerMove();
        game.Drive("wait 5");

        Assert.Equal((ExtraChanceTakenCounter: 10, HasMovedOn: movesOn, GetRemainingMoves: movesOn ? 0 : 5, Coins: 500),
            (robot.ExtraChanceTakenCounter, robot.HasMovedOn, play.Moves.GetRemainingMoves, game.Look.Coins));
    }

    /// <summary>
    /// The mark goes from Due to Shown once the effect has run. At level 12 the TapBreaker is
    /// unlocked and the GasBurst is not, so the mark of the latter must stay Due.
    /// </summary>
    [Fact]
    public void A_booster_marked_by_a_tester_glitters_only_if_it_is_unlocked()
    {
        using var game = NewGame(level: 12, app => new BoosterUnlockEffect(app).TestKey());
        var prefs = Playing(game).Drive("wait 2").Game.SPrefs;
        const int Due = 1;
        const int Shown = 2;
        Assert.Equal((Shown, Due), (prefs.GetInt("TapBreaker_UnlockedEffect"), prefs.GetInt("GasBurst_UnlockedEffect")));
    }

    [Fact]
    public void An_endless_intro_is_cut_off_and_boosters_from_a_streak_or_without_limit_are_free()
    {
        Life? intro = null;
        using var game = NewGame(level: 12, app =>
        {
            // Keeps the life of the intro and doesn't end it. Playing can only return if the game
            // itself cuts the intro off.
            app.Sockets.LevelIntros.Add((life, _) => intro = life);
            app.Sockets.BoosterStreaks.Add(new(Step: () => 2));
            app.Game.MyDB.Grant(RewardTypes.Unlimited_MagicBowl, 30);
        });
        var play = Playing(game).App.Scene.Play!;
        // Calls the actions of the first move directly, so that no valid swap has to be found. The
        // sweets found below are sorted by enum value, so their places on the board don't matter.
        play.Moves.MakeFirstMoveActions();

        Assert.True(intro!.HasEnded);
        // The two steps of the streak bring a rocket and a bomb, and the magic bowl brings a rainbow.
        Assert.Equal(
            [DropItemType.Bomb, DropItemType.RocketHorizontal, DropItemType.MultiColorBooster],
            play.Level.Board.Where(square => square.HasFreePowerBoost).Select(square => square.Drop!.Type).Order());
        Assert.Equal((3, 1), (game.Game.MyDB.GetRewardData(RewardTypes.MagicBowl), game.App.InGameEventsHandler.PlayInfo.BombCreated));
    }

    /// <summary>
    /// The stock of the booster goes from 0 to 1 by the advertisement, back to 0 by use, and to 3
    /// by the purchase. It has to be empty before each press, or there would be nothing missing to
    /// offer.
    /// </summary>
    [Fact]
    public void A_missing_booster_costs_an_advertisement_once_and_coins_afterwards()
    {
        using var game = NewGame(level: 12, app => app.Ui.Ads = new InstantAds());
        var db = game.Drive("home").Game.MyDB;
        db.SaveRewardData(RewardTypes.TapBreaker, 0);
        Playing(game).Drive("press TapBreaker");
        // Uses the booster that the advertisement has brought.
        Assert.True(db.Spend(RewardTypes.TapBreaker, 1));

        var coinsLeft = db.GetRewardData(RewardTypes.Coin) - Booster.Of(RewardTypes.TapBreaker)!.Price;
        game.Drive("press TapBreaker; press Buy; wait 4").Expect(look => look.Coins == coinsLeft && !look.Open.Any());
        // A pack holds three boosters.
        Assert.Equal(3, db.GetRewardData(RewardTypes.TapBreaker));
    }

    [Fact]
    public void The_empty_heart_shows_a_plus_and_a_returning_life_plays_a_sound()
    {
        using var game = NewGame(level: 12).Drive("home");
        List<string> heard = [];
        game.App.Audio.Played += heard.Add;
        game.Game.HeartRefillTimer.SetLifeAmount(0);
        Assert.NotNull(game.Drive("wait 1").App.Home.Find("More lives"));
        Assert.Null(game.Drive("skip 30m; wait 1").App.Home.Find("More lives"));
        // Other sounds may play in between, but the one for the heart must be heard exactly once.
        Assert.Single(heard, nameof(AudioName.UiHeartCollect));
    }

    /// <summary>
    /// The chosen magic bowl must survive the detour. Without lives, Play leads to the refill,
    /// which costs 300 coins and fills up to five lives, and the start of the level then takes one.
    /// </summary>
    [Fact]
    public void Lives_are_refilled_from_the_levels_panel_which_then_comes_back()
    {
        using var game = NewGame(level: 12, app => app.Game.HeartRefillTimer.SetLifeAmount(0));
        game.Drive("home; press Level; press MagicBowl; press Play; press Refill; wait 2");
        Assert.Equal([Match3BoosterType.MagicBowl],
            ((LevelEnterPopup)game.App.Ui.Panels[^1]).Boosters.Where(booster => booster.IsSelected).Select(booster => booster.BoosterType));
        game.Drive("press Play; wait 2")
            .Expect(look => look.Scene == MyScenes.Match3Scene && look.Lives == 5 - 1 && look.Coins == 500 - 300);
    }

    /// <summary>
    /// The level starts while lives are unlimited, and the skip ends that time before the loss. The
    /// row of lives must then be visible with its five hearts.
    /// </summary>
    [Fact]
    public void A_lost_level_shows_the_lives_again_once_unlimited_lives_have_ended()
    {
        using var game = NewGame(level: 12, app => app.Game.MyDB.Grant(RewardTypes.Unlimited_Life, 10));
        game.Drive($"{Enter}; skip 10m; lose; press Close; press Give up; wait 2");
        Assert.Equal(5, game.App.Ui.Panels[^1].VisibleTree().OfType<LivesRow>().Single().Children.Count);
    }

    [Fact]
    public void A_player_without_enough_coins_for_moves_is_led_to_the_shop_and_back()
    {
        using var game = NewGame(level: 12, app =>
        {
            app.Game.MyDB.SaveRewardData(RewardTypes.Coin, 199);
            // Takes the place of a visit to the shop and brings the one missing coin: 199 + 1 is
            // just the price of 200. The first press on "Play on" therefore charges nothing, and
            // the second one pays.
            app.Doors.Lead(Door.Shop, _ => app.Game.MyDB.Grant(RewardTypes.Coin, 1));
        });
        game.Drive($"{Enter}; lose; press Play on; wait 1").Expect(look => look.Coins == 200 && look.Open.Contains(nameof(OutOfMovePopUp)));
        game.Drive("press Play on; wait 1").Expect(look => look.Coins == 0 && !look.Open.Any());
    }

    /// <summary>
    /// Paying to play on would raise coinAmount to 300, while the pack leaves it at 200. The moves
    /// come only after the rewards have been shown, so the test waits until play goes on.
    /// </summary>
    [Fact]
    public void The_moves_pack_shows_its_rewards_and_then_adds_its_moves_without_raising_the_price_of_playing_on()
    {
        using var game = NewGame(level: 12);
        var play = game.Drive($"{Enter}; lose; press Free").App.Scene.Play!;
        game.WaitUntil(() => play.State.Step == PlayStep.Playing, seconds: 20);

        // The pack holds ten moves, 300 coins and a mallet.
        Assert.Equal((GetRemainingMoves: 10, Coins: 500 + 300, coinAmount: 200),
            (play.Moves.GetRemainingMoves, game.Look.Coins, play.Offers.Current!.coinAmount));
    }

    /// <summary>
    /// The moves from advertisements are added to those of the offer: 3 with Close, 3 + 5 = 8 with
    /// "Play on", and 3 + 10 = 13 with the pack.
    /// </summary>
    [Theory]
    [InlineData("press Close", 0)]
    [InlineData("press Play on; wait 3", 5)]
    [InlineData("press Free; wait 12", 10)]
    public void Moves_for_watched_advertisements_arrive_however_the_play_continues(string steps, int movesOfOffer)
    {
        using var game = NewGame(level: 12, app => app.Ui.Ads = new InstantAds());
        game.Data["level-road.json"] = """
            {
                "randomBoosters": [], "match3BoosterTypes": [], "repeatsAds": true,
                "movesPack": { "bundleName": "OutOfMoves/Pack", "howManyMoves": 10, "rewards": { "Coin": 300 } }
            }
            """;
        game.Drive($"{Enter}; lose; press Watch; wait 1; press Watch; wait 1; {steps}");
        // The first advertisement brings one move, and the second brings two.
        Assert.Equal(1 + 2 + movesOfOffer, game.App.Scene.Play!.Moves.GetRemainingMoves);
    }

    [Theory]
    [InlineData(0, "No lives left")]
    [InlineData(10, "Your unlimited lives have run out")]
    public void Without_a_life_for_another_try_the_player_is_told_why_they_go_home(int unlimitedMinutes, string reason)
    {
        using var game = NewGame(level: 12, app =>
        {
            // The single life is taken when the level starts. In the other case there is none, and
            // only the unlimited time lets the level start; the skip below ends that time before
            // the loss.
            app.Game.HeartRefillTimer.SetLifeAmount(unlimitedMinutes > 0 ? 0 : 1);
            if (unlimitedMinutes > 0) app.Game.MyDB.Grant(RewardTypes.Unlimited_Life, unlimitedMinutes);
        });
        Playing(game).Drive($"skip {unlimitedMinutes}m; lose; press Close; wait 1; press Give up")
            .Expect(look => look.Texts.Contains(reason));
    }

    /// <summary>
    /// The counter can be set from outside, so that a test can start just below the limit or at it.
    /// Both properties are read after the game has made its calls.
    /// </summary>
    private sealed class Robot : IAutoPlay
    {
        public int ExtraChanceTakenCounter { get; set; }

        public bool HasMovedOn { get; private set; }

        public void TakenExtraChance() => ExtraChanceTakenCounter++;

        public void MoveToNextLevel() => HasMovedOn = true;
    }
}
