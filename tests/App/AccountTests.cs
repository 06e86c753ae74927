/*
 * Follows players' saves between devices, accounts and cloud hosts. Each DrivenGame acts as one
 * device, and devices made by Device share a TestCloud and an account key, so they belong to one
 * player. Scripts sign in through the settings page, after which the game compares the device's
 * save with the one in the cloud and loads, merges or offers a choice. Quit leads to a sync, while
 * Kill stands for a game that is cut off, and the next Drive starts the game again. Tests
 * therefore change SPrefs directly to make progress and check both the device and the documents
 * read through Staff.
 */
using System.Text;
using System.Text.Json;
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Online;
using Dornapel.Tests.Events.Competitive;
using Dornapel.Tests.Server;

namespace Dornapel.Tests.App;

public sealed class AccountTests
{
    /// <summary>
    /// Stops right after the sign-in, because what follows differs: a message to confirm with OK,
    /// or a choice between two saves.
    /// </summary>
    private const string SignIn = "home; press Settings; press SignIn; press Sign in";
    /// <summary>
    /// Expects a signed-in player at the home screen. Signing out and in again makes the game offer
    /// a save that was set aside earlier.
    /// </summary>
    private const string SignInAgain = "press Settings; press SignIn; press Sign out; press SignIn; press Sign in";
    /// <summary>
    /// The label of the button for the save that wasn't chosen last time.
    /// </summary>
    private const string SaveSetAside = "Set aside";

    /// <summary>The number of fields in a new player's save.</summary>
    private const int FieldsOfNewSave = 78;

    /// <summary>
    /// Devices that sign in with the same key get the same account.
    /// </summary>
    private const string SharedAccount = "the same on all devices";

    /// <summary>
    /// The test framework creates a new instance of this class for each test, so each one starts
    /// with an empty cloud, and the first player to sign in gets the id 1.
    /// </summary>
    private readonly TestCloud cloud = new();

    /// <summary>The save of the first player who signed in. This player's id is 1.</summary>
    private Document SaveInCloud => cloud.Staff.Read(DocumentPaths.GetSavaUserDataDetails("1"))!;

    [Fact]
    public void A_second_device_gets_level_coins_and_rooms_and_keeps_its_own_settings()
    {
        using var first = Device(level: 9, coins: 777);
        // Followed keys become part of the save in the cloud.
        first.Game.CloudSave.UserData.FollowTexts("Extra");
        first.Game.SPrefs.SetString("Extra", "42");
        first.Game.SPrefs.SetString(DBKeys.DecorationCurrentMode, "2");
        first.Drive($"{SignIn}; press OK; home");
        // Extra comes on top of the fields of a new save, hence "at least".
        Assert.True(SaveInCloud.Keys.Count() >= FieldsOfNewSave && SaveInCloud.Has("Extra"));

        using var second = Device(level: 1);
        // The second device follows Prize as well. The first device's save doesn't have that key,
        // so it has to disappear when the save is replaced, not linger from the old game.
        second.Game.CloudSave.UserData.FollowTexts("Extra", "Prize");
        second.App.Settings.Hints = false;
        second.Drive(SignIn).Game.SPrefs.SetString("Prize", "belongs to the save that is about to be replaced");
        // The save is replaced once the message is confirmed, so a value written between the
        // sign-in and OK goes too.
        second.Drive("press OK; home").Expect(look => look is { Level: 9, Coins: 777 });
        Assert.False(second.Game.SPrefs.HasKey("Prize"));

        foreach (var key in (string[])[DBKeys.DecorationSaveData, DBKeys.DecorationCurrentMode, "Extra"])
            Assert.Equal(first.Game.SPrefs.GetString(key), second.Game.SPrefs.GetString(key));
        // Settings such as hints belong to the device and aren't part of the save.
        Assert.False(second.App.Settings.Hints);
        // The level also has to reach the player's record for the leaderboards, which is a
        // separate document.
        Assert.Equal(("1", 9), (second.Game.CloudSave.PlayerId, cloud.Staff.Read(DocumentPaths.GetLBUserData("1"))!.Int("ReachLevel")));
    }

    [Fact]
    public void Gifts_taken_today_count_as_taken_on_every_device_and_the_streak_is_shared()
    {
        using var first = Device(level: 9);
        first.Drive("home");
        // Proves that the three gifts can be had today. Otherwise the nulls on the second device
        // would say nothing.
        Assert.All(TakeGifts(first), Assert.NotNull);
        first.Drive($"{SignIn}; press OK; home");

        using var second = Device(level: 1);
        second.Drive($"{SignIn}; press OK; home").Expect(look => look.Level == 9);

        Assert.All(TakeGifts(second), Assert.Null);
        // The second device has never collected a bonus itself, so its streak of 1 can only come
        // from the save.
        Assert.Equal((1, 1), (Bonus(second).Streak, Bonus(second).GetMyBestStreak()));

        static Vexo_DailyBonusRewardController Bonus(DrivenGame game) => game.App.Find<DailyBonusFeature>()!.Bonus!;

        // Takes the daily reward, the free coins and the daily bonus. Each gives null if it has
        // already been taken today.
        static Granted?[] TakeGifts(DrivenGame game) =>
        [
            game.App.Find<DailyRewardFeature>()!.Ladder!.Take(), game.App.Find<FreeCoinsFeature>()!.Coins!.Claim(),
            Bonus(game).CollectedTodayReward(Bonus(game).GetMyClaimedIndex()),
        ];
    }

    [Fact]
    public void A_secret_box_game_continues_on_another_device_and_only_one_game_is_free()
    {
        // Both devices get the same clock, so the free game used on the first is also today's on
        // the second.
        var saturday = new DateTime(2025, 1, 11, 9, 0, 0, DateTimeKind.Utc);
        using var first = Device(level: 40, now: saturday);
        first.Drive("home");
        Assert.True(Box(first).isDailyFreeAvalible);
        Assert.True(Box(first).OnPlayButtonClicked());
        // Uses up the free game and leaves it unfinished, so that there is something to continue.
        Box(first).Begin();
        first.Drive($"{SignIn}; press OK; home");

        using var second = Device(level: 1, now: saturday);
        second.Drive($"{SignIn}; press OK; home").Expect(look => look.Level == 40);

        Assert.False(Box(second).isDailyFreeAvalible);
        // Equal contents show that the running game was carried over. A game started anew would
        // have been drawn again.
        Assert.Equal(Box(first).Current!.randomizedWithFixData, Box(second).Current!.randomizedWithFixData);

        static Vexo_SecretBoxController Box(DrivenGame game) => game.App.Find<SecretBoxFeature>()!.Box!;
    }

    [Fact]
    public void A_device_that_is_behind_never_overwrites_newer_progress_and_takes_it_over_at_home()
    {
        using var old = Device(level: 9);
        using var other = Device(level: 1);
        old.Drive($"{SignIn}; press OK; home");
        // Level 12 reaches the cloud when this device quits. The old device knows nothing of it
        // and still has level 9.
        other.Drive($"{SignIn}; press OK; home").Game.SPrefs.SetInt(DBKeys.Level, 12);
        other.Quit();

        // Quitting syncs, which must not overwrite the other device's level.
        old.Quit();
        Assert.Equal(12, SaveInCloud.Int(DBKeys.Level));
        old.Drive("home").Expect(look => look.Level == 12).Quit();

        // Both devices are at the same level now. The idle one must not bring back the coins that are spent on the other.
        old.Drive("home").Game.Pause();
        old.Drive("wait 1");
        other.Drive("home").Game.MyDB.Spend(RewardTypes.Coin, 100);
        other.Quit();
        old.Game.Resumed.Raise();
        // The levels are equal, so they can't tell which save is newer. The 400 coins must win
        // over the idle device's 500.
        old.Drive("wait 1; home").Expect(look => look.Coins == 500 - 100);
    }

    [Fact]
    public void A_second_account_on_a_device_starts_anew_and_the_first_gets_everything_back()
    {
        // The options read this variable through the lambda, so a new value selects another
        // account when the game next starts.
        var key = "ann";
        using var game = new DrivenGame { Level = 9, CloudHost = cloud, Options = options => options with { AccountKey = key } };
        // The purchase, the name and the avatar belong to Ann. None of them may show up in the
        // next player's game.
        game.Game.SPrefs.SetInt(DBKeys.NoAds_PurchasedKey, 1);
        game.Game.SPrefs.SetString(DBKeys.Login_UserName, "Ann");
        game.Game.SPrefs.SetInt(DBKeys.AvtarKey, 2);
        game.Drive($"{SignIn}; press OK; press SignIn; press Sign out").Quit();

        key = "bob";
        // The new save is stored before the message appears, so killing the game loses nothing.
        game.Drive(SignIn).Expect(Says("This account starts a new game.")).Kill();
        game.Drive("wait 1").Expect(look => look is { Level: 1, Coins: 500 });
        Assert.Equal(("2", false), (game.Game.CloudSave.PlayerId, game.Game.GameUtilities.IsPurchasedNoAds));
        Assert.False(game.Game.SPrefs.GetString(DBKeys.Login_UserName) == "Ann" || game.Game.SPrefs.GetInt(DBKeys.AvtarKey) == 2);
        // Gives Bob a higher level than Ann, so that a mix-up of the two saves would show when Ann
        // returns.
        game.Game.SPrefs.SetInt(DBKeys.Level, 20);
        game.Quit().Drive("home; press Settings; press SignIn; press Sign out").Quit();

        key = "ann";
        game.Drive(SignIn).Expect(Says("Your account's game is back")).Drive("press OK; home").Expect(look => look.Level == 9);
        // The purchase has come back with the rest of Ann's save.
        Assert.Equal(("1", true), (game.Game.CloudSave.PlayerId, game.Game.GameUtilities.IsPurchasedNoAds));
    }

    /// <summary>
    /// Level 14 is reached on this device while signed out. In the first row the cloud still has 9,
    /// so 14 is kept. In the second, another device has got to 19, and that wins.
    /// </summary>
    [Theory]
    [InlineData(9, 14)]
    [InlineData(19, 19)]
    public void Progress_made_after_the_sign_in_expired_is_kept_while_another_account_plays(int levelElsewhere, int levelAtLast)
    {
        var key = "ann";
        using var game = new DrivenGame { Level = 9, CloudHost = cloud, Options = options => options with { AccountKey = key } };
        // Signs out at the cloud alone, without the settings page, as when a session expires. The
        // game's own sign-out steps don't run.
        game.Drive($"{SignIn}; press OK; home").Game.Cloud.SignOut();
        game.Game.SPrefs.SetInt(DBKeys.Level, 14);
        // Writes to the cloud directly, in place of a device that played on elsewhere.
        cloud.Staff.Commit(Write.Update(SaveInCloud.Path, new() { [DBKeys.Level] = levelElsewhere }));

        key = "bob";
        game.Quit().Drive(SignIn).Kill().Drive("wait 1").Expect(look => look.Level == 1);
        game.Game.SPrefs.SetInt(DBKeys.Level, 20);
        // Bob's deletion must clear his own game without touching the progress kept for Ann.
        game.Quit().Drive("home; press Settings; press DeleteData; press Delete data; press Delete for good; wait 3");
        // Progress in the game that began after the deletion. It makes the next sign-in ask which
        // save to keep.
        game.Game.SPrefs.SetInt(DBKeys.Level, 3);

        key = "ann";
        game.Quit().Drive($"{SignIn}; press Your account; wait 1; press OK; home").Expect(look => look.Level == levelAtLast);
        Assert.Equal(levelAtLast, SaveInCloud.Int(DBKeys.Level));
        // The next sign-in offers the save that Ann didn't choose. It was begun after Bob's deletion.
        game.Drive(SignInAgain);
        game.Expect(look => look.Texts.Contains("Level 3"));
    }

    /// <summary>
    /// Both devices are at level 23, so only the spent coins tell the saves apart: 400 on the busy
    /// device and 500 on the idle one.
    /// </summary>
    [Fact]
    public void Starting_an_idle_device_on_a_new_day_does_not_bring_back_coins_spent_on_another()
    {
        using var idle = Device(level: 23);
        using var busy = Device(level: 1);
        idle.Drive($"{SignIn}; press OK; home").Quit(TimeSpan.FromDays(3));
        busy.Drive($"{SignIn}; press OK; home").Game.MyDB.Spend(RewardTypes.Coin, 100);
        busy.Quit();

        // Stands for a change that the game makes by itself on a new day.
        idle.Game.SPrefs.SetInt(DBKeys.onlineRewardHighestStreak, 1);
        idle.Drive("wait 3");
        // The start on the new day has changed the idle device's save. That must not make it look
        // newer and push its 500 coins to the cloud.
        Assert.Equal(500 - 100, SaveInCloud.Int(DBKeys.CoinsStorage));
        // Starts once more after Kill, so the 400 coins have to be stored on the device as well.
        idle.Kill().Drive("wait 1").Expect(look => look.Coins == 500 - 100);
    }

    [Fact]
    public void Looking_at_a_contest_on_one_device_does_not_restart_the_game_on_another()
    {
        using var phone = Device(level: 60);
        using var tablet = Device(level: 1);
        // The contest has to be running before the saves are shared, so that both devices know it.
        phone.Contest(EventKeys.ChefLeague).ActivateEvent();
        foreach (var device in (DrivenGame[])[phone, tablet]) device.Drive($"{SignIn}; press OK; home");
        // Coming home changes the save, and only the next sync sends that. After three rounds, both devices have the same save.
        for (var i = 0; i < 3; i++)
            foreach (var device in (DrivenGame[])[phone, tablet]) device.Quit().Drive("home; wait 1; home").Quit();

        // The contest's page saves the contest when it opens.
        phone.Quit(TimeSpan.FromMinutes(20)).Drive("home").Contest(EventKeys.ChefLeague).SaveDataKey();
        phone.Quit();

        // The swap would be set if the tablet had exchanged its save for the phone's, which
        // restarts the game under the player's hands.
        Assert.False(tablet.Quit(TimeSpan.FromMinutes(20)).Drive("home").Game.CloudSave.Swap.HasSwapped);
    }

    /// <summary>
    /// Here the cloud is local and has no sessions that run out, unlike the server in the next
    /// test.
    /// </summary>
    [Fact]
    public void A_local_sign_in_lasts_when_the_clock_jumps_ahead_by_months()
    {
        using var game = Device(level: 9);
        game.Drive($"{SignIn}; press OK; home").Quit(TimeSpan.FromDays(200));

        Assert.Equal("1", game.Drive("home").Game.CloudSave.PlayerId);
        Assert.Empty(game.Log);
    }

    [Fact]
    public void A_player_whose_session_has_expired_can_sign_in_again_and_continue()
    {
        // Shared by both clocks: the server reads it through the lambda, and the game gets the
        // same value from Quit. If one of them moved alone, the session would not expire as
        // intended.
        var away = TimeSpan.Zero;
        using var server = new TestServer(now: () => Game.GameOptions.FirstDayOfTests + away);
        using var game = new DrivenGame { Level = 21, CloudHost = server.Host };
        game.Drive($"{SignIn}; press OK; home");
        away = TimeSpan.FromDays(200);
        game.Quit(away);
        // A server deletes expired sessions when it starts.
        server.Stop();
        server.Start();

        // The session is gone, but the level is still on the device. An expired session is an
        // ordinary event and must not be logged.
        Assert.Null(game.Drive("home").Game.Cloud.PlayerId);
        Assert.Empty(game.Log);
        game.Drive($"{SignIn}; press OK; home").Expect(look => look.Level == 21);
        // Signing in again leads to the same account, not to a new one.
        Assert.Equal("1", game.Game.CloudSave.PlayerId);
    }

    [Fact]
    public void A_player_with_the_same_number_at_two_hosts_loses_nothing_by_switching_between_them()
    {
        var host = cloud;
        // Both hosts number their players from 1, so the player has the same id at each. The id
        // alone can't tell which host a save belongs to.
        var friends = new TestCloud { Name = "friends" };
        using var game = new DrivenGame { Level = 2, Options = options => options with { CloudHost = host } };
        game.Drive($"{SignIn}; press OK; home").Quit();
        host = friends;
        game.Drive($"{SignIn}; press OK; home").Game.SPrefs.SetInt(DBKeys.Level, 5);
        Assert.Equal("1", game.Game.CloudSave.PlayerId);
        // Level 8 is set after the sync, so neither host has it yet when the loop begins.
        game.Quit().Game.SPrefs.SetInt(DBKeys.Level, 8);

        var coins = game.Game.SPrefs.GetInt(DBKeys.CoinsStorage);
        foreach (var next in (TestCloud[])[cloud, friends, cloud])
        {
            game.Kill();
            host = next;
            // The session belongs to the host it was opened at. At the other host, nobody is
            // signed in, yet the player keeps the game at level 8.
            Assert.Null(game.Drive("home; wait 3; home").Expect(look => look.Level == 8).Game.CloudSave.PlayerId);
            // This host has an older copy of the same save, so there is nothing to choose. Coins earned at the other host count just once.
            game.Drive($"{SignIn}; press OK; home").Expect(look => look.Level == 8 && look.Coins == coins);
            // The path is the same at both hosts, since the id is 1 at each. So it can be taken
            // from the first host and read at the other.
            Assert.Equal(("1", 8), (game.Game.CloudSave.PlayerId, next.Staff.Read(SaveInCloud.Path)!.Int(DBKeys.Level)));
            // Each round earns 50 coins that the next host hasn't seen. Counted twice, they would
            // break the comparison of the next round.
            game.Game.MyDB.Grant(RewardTypes.Coin, 50);
            game.Quit();
            coins += 50;
        }
    }

    [Fact]
    public void A_start_at_another_host_without_a_sign_in_ends_no_session()
    {
        // The lambda reads this variable at each start, which lets one device move between hosts.
        var host = cloud;
        using var game = new DrivenGame { Level = 2, Options = options => options with { CloudHost = host } };
        game.Drive($"{SignIn}; press OK; home").Quit();
        host = new TestCloud { Name = "friends" };
        Assert.Null(game.Drive("home").Game.CloudSave.PlayerId);
        game.Quit();
        host = cloud;
        // No sign-in in between: the session at the first host must have been kept while the game
        // ran at the other.
        Assert.Equal("1", game.Drive("home").Game.CloudSave.PlayerId);
    }

    [Fact]
    public void A_sign_in_that_was_cut_short_has_to_be_repeated()
    {
        using var game = new DrivenGame { Level = 2, CloudHost = cloud };
        game.Drive($"{SignIn}; press OK; home; press Settings; press SignIn; press Sign out; home");
        // The cloud has answered, but the game ends before it has compared the saves.
        var answer = game.Game.Cloud.SignIn();
        game.WaitUntil(() => answer.IsCompleted).Quit();
        // There are two ids. The cloud knows the player from the sign-in on, while CloudSave takes
        // the id only when the saves have been compared. Until then nothing is synced under that
        // account.
        Assert.NotNull(game.Drive("home").Game.Cloud.PlayerId);
        Assert.Null(game.Game.CloudSave.PlayerId);
    }

    /// <summary>
    /// The player starts with 500 coins, earns 30 at the friends' host on one device and 50 at the
    /// first host on another. Taking either save whole would give 530 or 550. The right sum is 580.
    /// </summary>
    [Fact]
    public void Coins_earned_at_another_host_are_added_to_those_of_the_players_other_device()
    {
        var host = cloud;
        using var first = new DrivenGame { Level = 9, Options = options => options with { AccountKey = "same", CloudHost = host } };
        // This device stays at the first host throughout, so it uses the field and not the
        // variable that changes.
        using var second = new DrivenGame { CloudHost = cloud, Options = options => options with { AccountKey = "same" } };
        foreach (var game in (DrivenGame[])[first, second]) game.Drive($"{SignIn}; press OK; home").Quit();
        host = new() { Name = "friends" };
        // Another device signs in there first, and leaves an unplayed save. The first device's progress then goes into it.
        using var early = new DrivenGame { CloudHost = host, Options = options => options with { AccountKey = "same" } };
        early.Drive($"{SignIn}; press OK; home").Quit();
        first.Drive($"{SignIn}; press OK; home").Game.MyDB.Grant(RewardTypes.Coin, 30);
        first.Game.SPrefs.SetInt(DBKeys.Level, 12);
        first.Quit();
        // This happens while the first device is signed in elsewhere, so the two saves now differ
        // in coins as well as in level.
        second.Drive("home").Game.MyDB.Grant(RewardTypes.Coin, 50);
        second.Quit();

        host = cloud;
        first.Drive($"{SignIn}; press OK; home").Expect(look => look is { Level: 12, Coins: 500 + 30 + 50 });
    }

    /// <summary>
    /// In the first row the buyer's save is ahead, in the second the other one. There the purchase
    /// has to be merged into a save that was made without it.
    /// </summary>
    [Theory]
    [InlineData(9, 12)]
    [InlineData(12, 9)]
    public void The_purchase_that_removes_ads_counts_on_both_devices_whichever_is_ahead(int buyersLevel, int othersLevel)
    {
        using var buyer = Device(level: 1);
        using var other = Device(level: 1);
        foreach (var game in (DrivenGame[])[buyer, other]) game.Drive($"{SignIn}; press OK; home");
        buyer.Game.SPrefs.SetInt(DBKeys.NoAds_PurchasedKey, 1);
        buyer.Game.SPrefs.SetInt(DBKeys.Level, buyersLevel);
        other.Game.SPrefs.SetInt(DBKeys.Level, othersLevel);
        // The buyer syncs first. The other device's sync must then keep the purchase that is
        // already in the cloud.
        foreach (var game in (DrivenGame[])[buyer, other]) game.Quit();

        foreach (var game in (DrivenGame[])[buyer, other])
            Assert.True(game.Drive("home").Expect(look => look.Level == 12).Game.GameUtilities.IsPurchasedNoAds);
    }

    /// <summary>
    /// The account's save has level 9 and 777 coins, the device's has level 4 and 500. Each row
    /// gives the button to press and the values that must then hold on the device, in the cloud and
    /// on the first device.
    /// </summary>
    [Theory]
    [InlineData("Your account", 9, 777)]
    [InlineData("This device", 4, 500)]
    public void The_player_chooses_one_of_two_saves_and_the_other_save_is_kept(string choice, int level, int coins)
    {
        using var first = Device(level: 9, coins: 777);
        first.Drive($"{SignIn}; press OK; home").Quit();
        using var game = Device(level: 4);

        // A game that is killed before the choice offers it again.
        game.Drive(SignIn).Kill().Drive(SignIn);
        // The number of lives may change while the player is still choosing.
        game.Game.SPrefs.SetInt(DBKeys.LifeStorage, 4);
        game.Drive($"press {choice}; wait 1").Expect(Says("You're playing the game you chose."));
        game.Drive("press OK; home").Expect(look => look.Level == level && look.Coins == coins);

        Assert.Equal((level, coins), (SaveInCloud.Int(DBKeys.Level), SaveInCloud.Int(DBKeys.CoinsStorage)));
        // The first device is told only if its own game was replaced. If the account's save was
        // chosen, nothing changes for it.
        if (choice == "This device") first.Drive("wait 5").Expect(Says("You chose another game on your other device"));
        first.Drive("home").Expect(look => look.Level == level && look.Coins == coins);
        // Signing in again offers the other save once more.
        var otherLevel = choice == "This device" ? 9 : 4;
        game.Drive(SignInAgain);
        // Choosing the save that was set aside swaps the two, so the one played until now is set
        // aside in turn.
        game.Expect(look => look.Texts.Contains($"Level {otherLevel}")).Drive($"press {SaveSetAside}; wait 1");
        game.Expect(Says("You're playing the game you chose.")).Drive("press OK; home").Expect(look => look.Level == otherLevel);

        // The first device is still running, and is told.
        first.Game.Resumed.Raise();
        first.Drive("wait 1").Expect(Says("You chose another game on your other device")).Drive("press OK; home");
        first.Expect(look => look.Level == otherLevel).Drive(SignInAgain);
        // After the second swap, the first choice is the one on offer. In the first row that is
        // level 9, as level 4 is being played.
        first.Expect(look => look.Texts.Contains($"Level {level}"));
    }

    [Fact]
    public void The_players_name_stays_whichever_save_is_chosen()
    {
        using var first = Device(level: 9);
        first.Game.SPrefs.SetString(DBKeys.Login_UserName, "Anna");
        // Marks the name as the player's own choice. The second device has no such name.
        first.Game.SPrefs.SetInt(DBKeys.HasChosenProfile, 1);
        first.Drive($"{SignIn}; press OK; home; wait 2").Quit();
        using var second = Device(level: 4);
        // Choosing this device's game brings its level but must not take away the name known to
        // the account.
        second.Drive($"{SignIn}; press This device; wait 1; press OK; home; wait 2");
        Assert.Equal("Anna", second.Game.SPrefs.GetString(DBKeys.Login_UserName));

        // The swap back must not bring a nameless profile either, on this device or on the first.
        second.Drive($"{SignInAgain}; press {SaveSetAside}; wait 1; press OK; home");
        first.Drive("home; wait 2; home");
        foreach (var game in (DrivenGame[])[first, second])
            Assert.Equal("Anna", game.Drive("wait 2").Game.SPrefs.GetString(DBKeys.Login_UserName));
    }

    [Fact]
    public void Unsynced_progress_is_back_when_a_save_that_was_set_aside_is_chosen_again()
    {
        using var first = Device(level: 9, coins: 777);
        // Kill comes before the new progress is written, so the cloud keeps level 9 with 777
        // coins.
        first.Drive($"{SignIn}; press OK; home").Kill();
        // This progress has not been synced when the other save is chosen.
        first.Game.SPrefs.SetInt(DBKeys.Level, 11);
        first.Game.SPrefs.SetInt(DBKeys.CoinsStorage, 877);
        using var second = Device(level: 4);
        second.Drive($"{SignIn}; press This device; wait 1; press OK; home");
        // The first device takes over the chosen game at level 4. Its unsynced level 11 has to go
        // into the save that was set aside, which still has level 9 in the cloud.
        first.Drive("home").Expect(look => look.Level == 4);

        second.Drive($"{SignInAgain}; press {SaveSetAside}; wait 1; press OK; home");

        // Level 11 and 877 coins are the first device's values, which the second has never had
        // itself.
        second.Expect(look => look is { Level: 11, Coins: 877 });
        foreach (var game in (DrivenGame[])[first, second])
            game.Kill().Drive("home").Expect(look => look is { Level: 11, Coins: 877 }).Quit();
    }

    [Fact]
    public void A_deletion_that_fails_half_way_loses_nothing()
    {
        using var game = Device(level: 9);
        // Adds a step to the deletion that reports failure, so the deletion can't be completed.
        game.App.Sockets.Deletions.Add(() => Task.FromResult(false));

        game.Drive($"{SignIn}; press OK; press DeleteData; press Delete data; press Delete for good; wait 3").Quit();

        // Neither side may be cleared: the level has to remain on the device after a restart as
        // well as in the cloud.
        Assert.Equal((9, 9), (game.Drive("home").Look.Level, SaveInCloud.Int(DBKeys.Level)));
    }

    [Fact]
    public void Only_known_keys_with_valid_values_are_taken_from_a_damaged_save()
    {
        // 600 coins differ from a new player's 500, so the result shows whether a bad value leaves
        // the device's own in place or resets it.
        using var game = Device(level: 1, coins: 600);
        cloud.Staff.Set(DocumentPaths.GetSavaUserDataDetails("1"), new(game.Game.CloudSave.UserData.GetDefaultValues())
        {
            [DBKeys.Level] = "9",
            [DBKeys.CoinsStorage] = -5,
            [DBKeys.LifeStorage] = new[] { 1 },
            [DBKeys.BuildStorage] = 1e30,
            [DBKeys.SloganKey] = 12345,
            [DBKeys.UserUniqueIDForDataSave] = "7",
            [SeasonPasses.EndedKey] = """{ "one": null, "another": { "Keys": 3 } }""",
            [nameof(PaidDeeds)] = """{ "one": null, "Level": { "Times": 2147483647 }, "Level|2": { "Times": 2147483647 } }""",
        });

        // The text "9" is accepted as a number. The negative coins are refused and leave 600, the
        // list in place of the lives leaves the player some, and 1e30 gives no stars.
        game.Drive($"{SignIn}; press OK; home").Expect(look => look is { Level: 9, Coins: 600, Lives: > 0, Stars: 0 });

        // The number 12345 is taken as text, since the key holds text. The id 7 inside the save
        // doesn't replace the account's id.
        Assert.Equal(("12345", "1"), (game.Game.SPrefs.GetString(DBKeys.SloganKey), game.Game.CloudSave.PlayerId));
    }

    [Fact]
    public void An_impossible_save_in_the_cloud_is_replaced_by_the_devices_own()
    {
        using var game = Device(level: 4);
        // The other fields are valid, so the level alone makes this save impossible.
        var ghost = new Fields(game.Game.CloudSave.UserData.GetDefaultValues()) { [DBKeys.Level] = 1_000_000_000 };
        cloud.Staff.Set(DocumentPaths.GetSavaUserDataDetails("1"), ghost);
        game.Drive($"{SignIn}; press OK; home").Expect(look => look.Level == 4);
        Assert.Equal(4, SaveInCloud.Int(DBKeys.Level));

        // Every number becomes a text, and every other value a number.
        var garbled = SaveInCloud.ToFields().ToDictionary(
            field => field.Key, field => (object?)(field.Value is JsonElement { ValueKind: JsonValueKind.Number } ? "abc" : 7));
        // Now the level is plausible, but the other fields are of the wrong type. If the level
        // alone decided, the device would go to 45.
        cloud.Staff.Set(SaveInCloud.Path, new(garbled) { [DBKeys.Level] = 45 });
        game.Quit();
        game.Drive("home").Expect(look => look.Level == 4);
        Assert.Equal(4, SaveInCloud.Int(DBKeys.Level));
    }

    [Fact]
    public void A_save_from_a_newer_version_is_neither_loaded_nor_overwritten_and_the_player_is_told()
    {
        using var game = Device(level: 4);
        // A level past the last one of this version, but not absurdly high. That separates a save
        // from a newer game from the impossible one in the test above.
        const int levelOfNewerVersion = Globalvariables.MaxPlayableLevel + 40;
        var newerSave = new Fields(game.Game.CloudSave.UserData.GetDefaultValues()) { [DBKeys.Level] = levelOfNewerVersion };
        cloud.Staff.Set(DocumentPaths.GetSavaUserDataDetails("1"), newerSave);

        game.Drive(SignIn).Expect(IsTold);
        // Both the quit and the new start come with a chance to sync. The player is told again,
        // and the cloud must still have the higher level afterwards.
        game.Drive("press OK; home").Quit().Drive("wait 5").Expect(IsTold).Expect(look => look.Level == 4);
        Assert.Equal(levelOfNewerVersion, SaveInCloud.Int(DBKeys.Level));

        // Once this device has reached that level itself, it can load the save.
        game.Game.SPrefs.SetInt(DBKeys.Level, levelOfNewerVersion);
        // The levels are equal now, so the save no longer counts as too new for this device.
        game.Drive("press OK; home; press Settings; press Sync; wait 1").Expect(look => !IsTold(look));

        // The newer save doesn't replace another account's save either.
        var key = "somebody else";
        using var shared = new DrivenGame { Level = 6, CloudHost = cloud, Options = options => options with { AccountKey = key } };
        shared.Drive($"{SignIn}; press OK; home").Quit();
        key = SharedAccount;
        shared.Drive($"home; {SignInAgain}").Expect(IsTold);
        // The refusal has its own message and must not look like a failed sign-in. The device goes
        // on with the game at level 6.
        shared.Expect(look => !look.Texts.Contains("Couldn't sign in!")).Drive("press OK; home").Expect(look => look.Level == 6);

        static bool IsTold(Look look) => look.Texts.Any(text => text.Contains("a newer version"));
    }

    [Fact]
    public void A_player_who_signs_out_offline_loses_nothing_to_the_next_account()
    {
        var key = "ann";
        using var game = new DrivenGame { Level = 9, CloudHost = cloud, Options = options => options with { AccountKey = key } };
        // The connection goes while the sign-in page is open, so the sign-out that follows can't
        // send anything to the cloud.
        game.Drive($"{SignIn}; press OK; press SignIn").Game.InternetConnection.IsInternetOff = true;
        // This progress exists on the device alone. It has to be put aside there before Bob's game
        // takes its place.
        game.Game.SPrefs.SetInt(DBKeys.Level, 14);
        Assert.False(game.Drive("press Sign out").Game.GameUtilities.IsLoggedIn);
        game.Quit();

        key = "bob";
        game.Drive(SignIn).Kill().Drive("wait 1").Expect(look => look.Level == 1).Game.SPrefs.SetInt(DBKeys.Level, 20);
        game.Quit().Drive("home; press Settings; press SignIn; press Sign out").Quit();

        key = "ann";
        // The cloud had level 9 when the connection was lost, so 14 comes from the copy kept on
        // the device.
        game.Drive($"{SignIn}; press OK; home").Expect(look => look.Level == 14);
    }

    [Fact]
    public void Deletion_needs_a_connection_and_resets_the_device_and_the_cloud()
    {
        using var game = Device(level: 9, coins: 777);
        game.Drive($"{SignIn}; press OK; wait 1");
        // A team with no other member, so the deletion of its founder should leave no team behind.
        var founding = game.Social.TeamMembership.CreateTeam(new() { TeamName = "Buns" });
        // Waits for the team before the deletion begins and stops one press short of the final
        // confirmation.
        game.WaitUntil(() => founding.IsCompleted).Drive("press DeleteData; press Delete data");

        new Consent(game.Game.Preferences).AllowsStatistics = false;
        game.Game.SPrefs.SetString(DBKeys.Login_UserName, "Ann");
        // Sends the name to the leaderboard record first. Otherwise the replaced name at the end
        // would prove nothing.
        Assert.True(game.Await(game.Social.UserManager.UpdatedUserIfRequire()));
        Assert.Equal("Ann", cloud.Staff.Read(DocumentPaths.GetLBUserData("1"))!.Text("DisplayName"));

        game.Game.InternetConnection.IsInternetOff = true;
        // Offline, the press must change nothing, not even on the device. The page stays open, so
        // the same button works once the connection is back.
        game.Drive("press Delete for good; wait 3").Expect(look => look.Level == 9);
        game.Game.InternetConnection.IsInternetOff = false;
        game.Drive("press Delete for good; wait 3").Expect(look => look is { Level: 1, Coins: 500 });

        Assert.Equal((false, false), (game.Game.GameUtilities.IsLoggedIn, game.Game.GameUtilities.IsUserIdExist));
        Assert.Equal(
            (1, 500, FieldsOfNewSave), (SaveInCloud.Int(DBKeys.Level), SaveInCloud.Int(DBKeys.CoinsStorage), SaveInCloud.Keys.Count()));
        // The privacy choices outlast the deletion.
        Assert.False(new Consent(game.Game.Preferences).AllowsStatistics);
        // The record isn't removed but emptied: no level, no address, and a made-up name that
        // begins with "UserN" in place of Ann.
        var record = cloud.Staff.Read(DocumentPaths.GetLBUserData("1"))!;
        Assert.Equal((0, ""), (record.Int("ReachLevel"), record.Text("EmailId")));
        Assert.StartsWith("UserN", record.Text("DisplayName"));
        Assert.Empty(cloud.Staff.Find(new(DocumentPaths.GetLBTeamPath)));
    }

    /// <summary>
    /// The word tells what the other device is doing while the save is deleted. The flag tells
    /// whether it was signed in then, and thus whether the deletion signs it out.
    /// </summary>
    [Theory]
    [InlineData("at home", true)]
    [InlineData("about to sync", true)]
    [InlineData("in a level", true)]
    [InlineData("switched off", true)]
    [InlineData("signed out", false)]
    public void A_save_deleted_on_one_device_does_not_come_back_from_another(string whereabouts, bool wasSignedIn)
    {
        using var here = Device(level: 1);
        using var there = Device(level: 12);
        there.Drive($"{SignIn}; press OK; home");
        if (whereabouts == "signed out") there.Drive("press Settings; press SignIn; press Sign out");
        if (whereabouts == "in a level") there.Drive("press Level; press Play");
        // Unsynced progress makes the save look newer than what the cloud has. It must not bring
        // the deleted game back all the same.
        if (whereabouts != "at home") there.Game.SPrefs.SetInt(DBKeys.Level, 14);
        if (whereabouts == "switched off") there.Kill();
        here.Drive($"{SignIn}; press OK; home; press Settings; press DeleteData; press Delete data; press Delete for good; wait 3");

        // Meeting a deletion isn't an error, so the sync must not report one.
        if (whereabouts == "about to sync")
            there.Drive("press Settings; press Sync; wait 1").Expect(look => !look.Texts.Contains("Sync failed"));
        there.Game.Pause();
        there.Drive("wait 1");
        // A level in play isn't interrupted. The reset waits until the player is back home.
        if (whereabouts == "in a level") there.Expect(look => look.Level == 14 && !look.Texts.Contains("Starting fresh"));
        if (whereabouts is "at home" or "about to sync") there.Expect(look => look.Texts.Contains("Starting fresh"));
        // A device without an account can't learn of the deletion until the player signs in.
        if (whereabouts == "signed out") there.Drive(SignIn).Expect(look => look.Texts.Contains("Starting fresh"));
        there.Drive("home; wait 1; home").Expect(look => look is { Level: 1, Coins: 500 });

        // The deletion has signed the other device out. If it was signed out already, it has signed in since.
        Assert.Equal((1, wasSignedIn ? null : "1"), (SaveInCloud.Int(DBKeys.Level), there.Game.CloudSave.PlayerId));
        // The last steps make sure that progress made after the deletion is synced as usual and
        // not mistaken for the deleted game.
        there.Game.SPrefs.SetInt(DBKeys.Level, 3);
        here.Drive($"{SignIn}; press OK; home").Quit();
        there.Drive(wasSignedIn ? $"{SignIn}; press OK; home" : "home").Quit();
        Assert.Equal(3, SaveInCloud.Int(DBKeys.Level));
    }

    [Fact]
    public void Configuration_and_levels_come_from_the_host_and_an_unreadable_configuration_changes_nothing()
    {
        var level3 = File.ReadAllText(Path.Combine(Board.TestBoard.Assets, "levels/3.json"));
        // Some editors save files with a byte order mark.
        byte[] Saved(string text) => [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(text)];
        cloud.Files[RemoteConfiguration.File] = Saved("""{ "DiscountPercentageConfig": 20, "InterstialConfig": "soon" }""");
        // Level 9 is given the content of level 3, so equal move counts below prove that the
        // host's file was used.
        cloud.Files["LevelData/A/Level9.json"] = Saved(level3);
        cloud.Files["A/Moves.json"] = Saved("""[{ "LevelNo": 10, "Moves": 77 }]""");
        using var game = Device(level: 9);

        var levels = game.Drive("home; press Level; back").App.Levels;
        // The moves are fetched by this call and arrive a little later, hence the wait.
        levels.MovesDownloader.LoadData();
        game.Drive("wait 1");
        // The default of InterstialConfig is 60 seconds, and "soon" is no number.
        Assert.Equal((20, 60), (game.Game.Globalvariables.DiscountValue, game.Game.RemoteConfiguration.InterstialWait));
        Assert.Equal((levels.GetLevelData(3)!.totalMoves, 77), (levels.GetLevelData(9)!.totalMoves, levels.GetLevelData(10)!.totalMoves));

        // These bytes are no valid text.
        cloud.Files[RemoteConfiguration.File] = [0xFF, 0x7B];
        game.Quit().Log.Clear();
        // The discount of 20 from the last readable configuration stays, instead of falling back
        // to a default.
        Assert.Equal(20, game.Drive("home").Game.Globalvariables.DiscountValue);
        // Apart from the invalid InterstialConfig, only the unreadable file is logged.
        Assert.Single(game.Log, line => !line.Contains("InterstialConfig"));
    }

    /// <summary>
    /// Builds a condition for Expect that holds if a text on the screen contains the words. A part
    /// of the message is enough.
    /// </summary>
    private static Func<Look, bool> Says(string words) => look => look.Texts.Any(text => text.Contains(words));

    /// <summary>
    /// Creates a device of the shared account. By default it has 500 coins, as many as a new game
    /// gives, so a test that must tell an old save from a new one passes another number.
    /// </summary>
    private DrivenGame Device(int level, int coins = 500, DateTime? now = null) => new()
    {
        Now = now ?? Game.GameOptions.FirstDayOfTests,
        Level = level,
        CloudHost = cloud,
        Player = root => root.SPrefs.SetInt(DBKeys.CoinsStorage, coins),
        Options = options => options with { AccountKey = SharedAccount },
    };
}
