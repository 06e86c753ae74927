/*
 * Plays a player's deeds on simulated devices that share a test cloud, and checks that the joined
 * saves pay nothing twice and lose nothing. Device runs a real GameRoot on a temporary folder, and
 * its deeds also book their effect in the PlayerState that the devices of a test share. A test
 * lets devices act and sync, then compares a device's Holdings with PlayerState.Expected, which
 * holds only once that device has seen the news of the others. Device.Sync may close the game and
 * start it again from the same folder. Some tests use no Device and call SaveJoin or PaidDeeds
 * directly.
 */
using System.Text.Json;
using Dornapel.Game;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Year;

namespace Dornapel.Tests.PlayerData;

/// <summary>One player on two devices, which sync from time to time, lose answers and are killed.</summary>
public sealed class TwoDevicesTests
{
    /// <summary>
    /// How many random deeds one seed plays in PlayOnBoth, shared out between its two devices.
    /// </summary>
    private const int Deeds = 60;
    /// <summary>
    /// Coins for one contest. ClaimPrize pays this amount and PlayerState.Expected multiplies by
    /// it, so both must use the same constant.
    /// </summary>
    private const int Prize = 10_000;

    /// <summary>
    /// The seed is the only input of a random game, so a failure can be played again by its number.
    /// Two theories use these, which makes 80 games.
    /// </summary>
    public static IEnumerable<TheoryDataRow<ulong>> Seeds => Enumerable.Range(1, 40).Select(seed => new TheoryDataRow<ulong>((ulong)seed));

    /// <summary>A device must not pay anything again after a year without use, or after its clock was a year ahead.</summary>
    [Fact]
    public void All_recent_payments_are_remembered_and_the_last_hundred_old_ones()
    {
        using var game = new GameRoot();
        // More than a hundred deeds, so that the limit takes effect. ToList fixes the names now: a
        // lazy query would read the calendar again after the jumps and produce names with a later
        // day.
        var deeds = Enumerable.Range(0, 150).Select(number =>
            PaidDeeds.Of(PaidDeeds.OfDay("Season", game.Calendar.Now), $"{number}")).ToList();
        deeds.ForEach(deed => game.PaidDeeds.Keep(() => deed));
        var longestEvent = TimeSpan.FromDays(31);
        // At this age the deeds must still be known, although there are 150 of them: the limit of
        // a hundred applies only to older ones.
        game.Calendar.Jump(longestEvent + Timers.Longest);
        DropOldDeeds();
        Assert.All(deeds, deed => Assert.True(game.PaidDeeds.IsDone(deed)));

        // Now all the dated deeds are too old, so numbers 50 to 149 remain and 0 to 49 are
        // forgotten.
        game.Calendar.Jump(TimeSpan.FromDays(400));
        DropOldDeeds();
        Assert.Equal(deeds.TakeLast(100), deeds.Where(game.PaidDeeds.IsDone));

        // Every payment drops deeds that are too old. This one has no date, so it never counts as old.
        void DropOldDeeds() => game.PaidDeeds.Keep(() => "Another");
    }

    /// <summary>
    /// The numbers alone, padded to 60 digits, take 1200 * 60 = 72,000 characters. The latest deed
    /// is looked up in the text of the save, the one without a day in the running game after that
    /// save was made.
    /// </summary>
    [Fact]
    public void A_save_without_room_for_all_deeds_keeps_the_latest_and_those_without_a_day()
    {
        using var game = new GameRoot();
        game.PaidDeeds.Keep(() => "Once in a lifetime");
        // With names this long, the save has no room for all of them.
        var deeds = Enumerable.Range(0, 1200).Select(number =>
            PaidDeeds.Of(PaidDeeds.OfDay("TakenPacks", game.Calendar.Now), $"{number:D60}")).ToList();
        deeds.ForEach(deed => game.PaidDeeds.Keep(() => deed));

        var save = game.CloudSave.UserData.GetUserData();

        Assert.Contains(deeds[^1], (string?)save.GetValueOrDefault(nameof(PaidDeeds)));
        Assert.True(game.PaidDeeds.IsDone("Once in a lifetime"));
    }

    /// <summary>
    /// The gift is worth no coins, but taking it still writes a new day into the save. Sync returns
    /// true only if the game had to restart with another save, and with a single device there is no
    /// other progress to fetch. The days played are 0, 30 and so on up to 150.
    /// </summary>
    [Fact]
    public void Deeds_that_a_device_has_dropped_after_months_do_not_come_back_as_news_from_the_cloud()
    {
        var player = new PlayerState();
        using var device = new Device(new TestCloud(), player);
        for (var month = 0; month < 6; month++)
        {
            device.TakeGift(coins: 0);
            var hasRestarted = device.Sync();
            Assert.False(hasRestarted);
            player.Day += 30;
        }
    }

    /// <summary>
    /// Theirs equals the common save, so only mine has changed: it has lost the running period and
    /// gained an ended one that still owes its 3 points. The join must take over that row
    /// unchanged.
    /// </summary>
    [Fact]
    public void Joining_an_older_save_without_points_keeps_the_points_of_a_past_period()
    {
        using var game = new GameRoot();
        game.CloudSave.UserData.Follow("League", new PeriodKeys("League"));
        Fields older = new() { ["League"] = "{}", ["League_Period"] = "5 6" };
        Fields newer = new() { ["League_Ended"] = """[{"Period":"5 6","Record":{},"IsDone":false,"Points":3}]""" };

        var joined = SaveJoin.Join(game.CloudSave.UserData.Rows, common: older, mine: newer, theirs: older);
        Assert.Equal(newer["League_Ended"], joined["League_Ended"]);
    }

    /// <summary>Two saves are unrelated if one of them comes from another host.</summary>
    [Fact]
    public void Two_unrelated_saves_at_the_same_level_join_into_the_one_with_more_deeds()
    {
        using var game = new GameRoot();
        var rows = game.CloudSave.UserData.Rows;
        var earlier = game.CloudSave.UserData.GetUserData();
        var granted = game.Rewards.ClaimOnce(DBKeys.IsAskedForReview, [new(RewardTypes.Coin, 40)]);
        Assert.NotNull(granted);
        var later = game.CloudSave.UserData.GetUserData();

        // No common save means that the two are unrelated. Both orders are tried, so that the
        // choice cannot depend on which save is passed as mine. The 40 coins are the visible
        // difference.
        Assert.Equal(Globalvariables.StartingGold + 40, SaveJoin.Join(rows, common: null, earlier, later)[DBKeys.CoinsStorage]);
        Assert.Equal(Globalvariables.StartingGold + 40, SaveJoin.Join(rows, common: null, later, earlier)[DBKeys.CoinsStorage]);
    }

    /// <summary>
    /// The first upload arrives, but the device is killed before it learns so. Six more attempts
    /// then fail, each with 5 new coins, before one succeeds. The player must own 100,000 + 5 + 6 *
    /// 5 = 100,035 coins: counting the first upload as foreign progress would give more.
    /// </summary>
    [Fact]
    public void An_upload_counts_once_even_after_many_failed_attempts()
    {
        var player = new PlayerState();
        using var device = new Device(new TestCloud(), player);
        device.EarnCoins(5);
        device.Sync(losesAnswer: true);
        for (var i = 0; i < 6; i++)
        {
            device.EarnCoins(5);
            device.Sync(losesWrite: true);
        }
        device.Sync();

        Assert.Equal(player.Expected, device.Holdings);
    }

    /// <summary>
    /// Earlier versions kept no mark of which device had sent which save, so the first sync after the update has to guess.
    /// </summary>
    [Fact]
    public void The_first_sync_after_an_update_keeps_what_a_copied_folder_has_earned()
    {
        var cloud = new TestCloud();
        var player = new PlayerState();
        using var first = new Device(cloud, player);
        first.EarnCoins(50);
        first.Sync();
        using var second = new Device(cloud, player, original: first);
        // The mark must go from both devices after the copy was made and before either syncs
        // again. The expected coins are 100,000 + 50 + 5, and the first device gets the last 5
        // only through its own sync.
        first.ForgetMark();
        second.ForgetMark();
        second.EarnCoins(5);
        second.Sync();
        first.Sync();

        Assert.Equal(player.Expected, first.Holdings);
    }

    /// <summary>The last save that both devices had in common may be lost when a server is restored from a backup.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Coins_of_both_devices_add_up_without_a_common_save_and_so_does_unlimited_play_if_the_time_is_known(bool knowsTime)
    {
        using var game = new GameRoot();
        var now = game.Calendar.Now;

        // The common save is empty here, not null as for unrelated saves, so the earnings of both
        // sides are added up.
        var both = SaveJoin.Join(
            game.CloudSave.UserData.Rows, common: [], Earn("Gift", 30), Earn("Prize", 20), knowsTime ? now : null);

        // With a known time, the 30 and 20 minutes add up to 50. Without it, the later of the two
        // ends stays, which is 30 minutes from now.
        var unlimitedMinutes = knowsTime ? 30 + 20 : 30;
        Assert.Equal(Globalvariables.StartingGold + 30 + 20, both[DBKeys.CoinsStorage]);
        Assert.Equal(Timers.Text(now.AddMinutes(unlimitedMinutes)), both[DBKeys.UnlimitedPlayTimeTimer]);

        // Builds a save that has earned one deed. The amount is stored twice: in the stock, and
        // under the deed in PaidDeeds, which tells the join what that deed brought. StartingGold
        // is in both saves but must count once in the result.
        Fields Earn(string deed, int coinsAndMinutes) => new(game.CloudSave.UserData.GetDefaultValues())
        {
            [DBKeys.CoinsStorage] = Globalvariables.StartingGold + coinsAndMinutes,
            [DBKeys.UnlimitedPlayTimeTimer] = Timers.Text(now.AddMinutes(coinsAndMinutes)),
            [nameof(PaidDeeds)] = JsonForms.Stored.Write(new Dictionary<string, Dictionary<string, int>>
            {
                [PaidDeeds.OfDay(deed, now)] = new()
                {
                    ["Times"] = 1,
                    [DBKeys.CoinsStorage] = coinsAndMinutes,
                    [DBKeys.UnlimitedPlayTimeTimer] = coinsAndMinutes,
                },
            }),
        };
    }

    /// <summary>A save remembers sixteen devices.</summary>
    [Fact]
    public void A_restored_server_takes_nothing_from_a_seventeenth_device()
    {
        var cloud = new TestCloud();
        var player = new PlayerState();
        var path = DocumentPaths.GetSavaUserDataDetails("1");
        // All devices are created before anyone earns, because a constructor writes the player's
        // present stock into its new game.
        List<Device> devices = [.. Enumerable.Range(0, 17).Select(_ => new Device(cloud, player))];
        foreach (var device in devices[..16])
        {
            device.EarnCoins(5);
            device.Sync();
        }
        // Taken after sixteen uploads and before the seventeenth device sends its 50 coins, so
        // restoring it erases just those. The last sync must bring them back: 100,000 + 16 * 5 +
        // 50 = 100,130.
        var backup = cloud.Staff.Read(path)!.ToFields();
        devices[16].EarnCoins(50);
        devices[16].Sync();
        cloud.Staff.Set(path, backup);
        devices[16].Sync();

        Assert.Equal(player.Expected, devices[16].Holdings);
        devices.ForEach(device => device.Dispose());
    }

    /// <summary>The copied folder includes the name under which the device sends its saves.</summary>
    [Fact]
    public void A_copied_folder_continues_as_another_device()
    {
        var cloud = new TestCloud();
        var player = new PlayerState();
        using Device first = new(cloud, player), second = new(cloud, player, original: first);
        foreach (var device in (Device[])[first, second, first, second])
        {
            device.EarnCoins(5);
            device.Sync();
        }
        // The second device synced last and has seen all four rewards. The first still lacks the
        // last 5 coins, so it needs one more sync before the comparison.
        first.Sync();

        Assert.Equal(player.Expected, first.Holdings);
        Assert.Equal(player.Expected, second.Holdings);
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Both_devices_end_up_equal_and_every_deed_counts_once(ulong seed) => PlayOnBoth(seed, restores: false);

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Every_deed_counts_once_even_if_the_server_is_restored_from_backups(ulong seed) => PlayOnBoth(seed, restores: true);

    /// <summary>
    /// Plays one random game on two devices and settles it at the end. Without restores the first
    /// two rolls of a turn are skipped, so the same seed plays a different game in the two
    /// theories.
    /// </summary>
    private static void PlayOnBoth(ulong seed, bool restores)
    {
        var dice = new Dice(seed);
        var cloud = new TestCloud();
        var player = new PlayerState();
        using Device first = new(cloud, player), second = new(cloud, player);
        Device[] devices = [first, second];
        var path = DocumentPaths.GetSavaUserDataDetails("1");
        // The first backup is read after both constructors have synced, so that a restore has a
        // save to put back even before a newer backup is made.
        var backup = cloud.Staff.Read(path)!.ToFields();

        for (var i = 0; i < Deeds; i++)
        {
            if (restores && dice.Next(20) == 0) backup = cloud.Staff.Read(path)!.ToFields();
            if (restores && dice.Next(20) == 0) cloud.Staff.Set(path, backup);
            if (dice.Next(20) == 0) player.Day++;
            var device = dice.Pick(devices);
            // The 11 outcomes match the cases 0 to 10 of DoAny.
            device.DoAny(deed: dice.Next(11), number: dice.Next(50));
            if (dice.Next(4) == 0) device.Sync(losesAnswer: dice.Next(3) == 0, earnsMeanwhile: true);
        }

        // Everything that is still owed is paid on the next day.
        player.Day++;
        // A device claims its prizes after its sync, so they reach the other one only after later
        // syncs. Both may pay themselves for the same contest in the first round, and the
        // following syncs must reduce that to one payment.
        for (var round = 0; round < 2; round++)
        {
            foreach (var device in devices)
            {
                device.Sync();
                while (device.ClaimPrize()) { }
            }
        }
        foreach (var device in devices) device.Sync();

        // Equality alone would also hold if both had lost the same deed, so the result is compared
        // with the player's own account as well.
        Assert.Equal(first.Holdings, second.Holdings);
        Assert.Equal(player.Expected, first.Holdings);
    }

    /// <summary>
    /// What is compared at the end of a test. The tasks are one sorted string because a record
    /// compares a list by reference, not by content.
    /// </summary>
    private sealed record Holdings(int Level, int Coins, int Stars, int Whisks, int Step, string Tasks);

    /// <summary>The player on all devices: the day, everything they have done, and what they should own.</summary>
    private sealed class PlayerState
    {
        /// <summary>
        /// Days since the first day of the tests. The clocks of all devices read it on demand, so
        /// raising it moves them together, without a restart.
        /// </summary>
        public int Day { get; set; }

        /// <summary>The last week in which an event's step was claimed.</summary>
        public int LastWeek { get; set; }

        /// <summary>
        /// Names such as "level 10", "step 2 1", "Task3" or "contest" with its day. Add returns
        /// false if another device has done the same deed, and then its effect is not booked again.
        /// Expected counts by the beginnings of these names, so they must stay in step.
        /// </summary>
        public HashSet<string> Done { get; } = [];

        /// <summary>The coins of each day's gift. If both devices have taken one, the larger counts.</summary>
        public Dictionary<string, int> Gifts { get; } = [];

        /// <summary>The coins without gifts and prizes.</summary>
        public int Coins { get; set; } = 100_000;

        public int Stars { get; set; } = 1000;

        public int Whisks { get; set; } = 1000;

        public int Level { get; set; } = 10;

        /// <summary>
        /// Prizes count from the moment the player takes part, before they are paid. The value is
        /// therefore right only after the contest has ended, its prize has been claimed and the
        /// devices have synced.
        /// </summary>
        public Holdings Expected
        {
            get
            {
                var prizes = Done.Count(deed => deed.StartsWith("contest")) * Prize;
                // Steps start over in each week, so only those of the last one count. If one
                // device claims steps 1 to 3 and the other only step 1, the set holds three names
                // and the result is 3. The space after the week keeps week 1 from matching week
                // 12.
                var steps = Done.Count(deed => deed.StartsWith($"step {LastWeek} "));
                var tasks = Done.Where(deed => deed.StartsWith("Task")).Order();
                return new(Level, Coins + Gifts.Values.Sum() + prizes, Stars, Whisks, steps, string.Join(' ', tasks));
            }
        }
    }

    private sealed class Device : IDisposable
    {
        private const string Contest = nameof(Contest);
        private const string Steps = "StepsOfAnEvent", Week = "WeekOfAnEvent", Gift = "GiftOfTheDay";

        public Holdings Holdings => new(
            game.MyDB.CurrentLevel, StockOf(RewardTypes.Coin), StockOf(RewardTypes.Star), StockOf(RewardTypes.FlyingWhisk),
            game.SPrefs.GetInt(Steps),
            string.Join(' ', Tasks.Order()));

        /// <summary>
        /// Read from the stored text on each use, so it is right after a restart too. Nothing
        /// stored counts as an empty list.
        /// </summary>
        private List<string> Tasks => JsonForms.Stored.Read<List<string>>(game.SPrefs.GetString(DBKeys.DecorationSaveData)) ?? [];

        /// <summary>
        /// A contest on all seven days of the week, open from level 1, while the player starts at
        /// level 10.
        /// </summary>
        private static readonly EventCalendarData Calendar = new(
            [new(Contest) { TimerType = TimerType.Specific, SpecificDays = Enum.GetValues<DayOfWeek>(), UnlockedAt = 1 }]);

        /// <summary>
        /// The folder and the cable outlive a restart: the folder is all that the next game knows
        /// of the last one.
        /// </summary>
        private readonly TempFolder temp = new();
        private readonly Cable cable;
        private readonly PlayerState player;
        /// <summary>
        /// These three belong to one run of the game. Start replaces them together, so no reference
        /// to them may be kept across a Sync.
        /// </summary>
        private DataFolder data;
        private GameRoot game;
        private PeriodRecord<Score> contest;

        /// <param name="original">The device whose folder was copied.</param>
        public Device(TestCloud cloud, PlayerState player, Device? original = null)
        {
            cable = new(cloud, isRemote: false, server: null);
            this.player = player;
            // The files must be in place before Start opens the folder.
            if (original is not null) original.CopyTo(temp);
            (data, game, contest) = Start();
            // A copy already has the account and the stock of its original in its files.
            if (original is not null) return;
            game.SPrefs.SetInt(DBKeys.Level, player.Level);
            game.SPrefs.SetInt(DBKeys.CoinsStorage, player.Coins);
            game.SPrefs.SetInt(DBKeys.BuildStorage, player.Stars);
            game.SPrefs.SetInt(DBKeys.FlyingWhiskStorageKey, player.Whisks);
            var account = Wait(game.Cloud.SignIn()).Value!;
            game.CloudSave.Sign(new()
            {
                [TeamChatModuleCommonStringKeys.IsLoggedIn] = 1,
                [DBKeys.UserUniqueIDForDataSave] = account.PlayerId,
                [SaveUserDataScript.OwnerKey] = SaveOwner.Of(game.Cloud.HostName, account),
            });
            Sync();
        }

        /// <summary>Does one of the things that a player can do.</summary>
        /// <param name="deed">Chooses what is done, from 0 to 10.</param>
        /// <param name="number">Chooses the amount or the task.</param>
        public void DoAny(int deed, int number)
        {
            // Winning a level has three of the eleven numbers and so comes up most often. The
            // amounts are cut to 0 to 4 fireworks and to twelve tasks, few enough for both devices
            // to choose the same task.
            switch (deed)
            {
                case 0 or 1 or 2: WinLevel(fireworks: number % 5); break;
                case 3: Decorate($"Task{number % 12}"); break;
                case 4: ClaimStep(); break;
                case 5: TakeGift(number); break;
                case 6: EarnCoins(number); break;
                case 7: SpendWhisk(); break;
                case 8: ScoreInContest(); break;
                case 9: ClaimPrize(); break;
                default: BuyWhisks(number); break;
            }
        }

        /// <summary>
        /// Has no name in Done, because each call is a reward of its own and counts on whichever
        /// device it happens.
        /// </summary>
        public void EarnCoins(int amount)
        {
            game.Rewards.Grant([new(RewardTypes.Coin, amount)]);
            player.Coins += amount;
        }

        public void TakeGift(int coins)
        {
            var today = $"{game.Days.Today}";
            // The model changes inside the payment, so a second gift on the same day is refused
            // and leaves it alone. The other device may not know of the first one: if one takes 30
            // coins and the other 12, 30 count.
            game.Rewards.Claim([new(RewardTypes.Coin, coins)], () => game.SPrefs.GetString(Gift) != today, () =>
            {
                game.SPrefs.SetString(Gift, today);
                player.Gifts[today] = Math.Max(coins, player.Gifts.GetValueOrDefault(today));
            });
        }

        /// <summary>Claims the prize of the oldest contest that still owes one.</summary>
        public bool ClaimPrize()
        {
            // Nothing is owed. This also ends the loop in PlayOnBoth.
            if (contest.Ended is null) return false;
            // Payment, deed and forgetting belong to one claim. Without ForgetEnded the same
            // contest would be paid on every call. The player's model is left alone, as
            // ScoreInContest has already booked the prize.
            var claimed = game.Rewards.Claim([new(RewardTypes.Coin, Prize)], () => true, () =>
            {
                game.PaidDeeds.SetDeed(contest.Deed);
                contest.ForgetEnded();
            });
            return claimed is not null;
        }

        /// <param name="losesAnswer">The write reaches the cloud, and the game is killed before the answer arrives.</param>
        /// <param name="earnsMeanwhile">A reward is still paid into the save that is about to be replaced.</param>
        /// <param name="losesWrite">The write never reaches the cloud.</param>
        /// <returns>Whether the game has restarted, with the progress of another device or after it was killed.</returns>
        public bool Sync(bool losesAnswer = false, bool earnsMeanwhile = false, bool losesWrite = false)
        {
            // Set on every call, so a lost write does not carry over to the next sync.
            cable.LosesWrites = losesWrite;
            if (losesAnswer) cable.Writing += Cut;
            Wait(game.CloudSave.DataSyncNew(restores: () => true));
            cable.Writing -= Cut;
            // Without a new save to swap in, the game simply goes on, even if its write was lost.
            // A game that loses its answer is always restarted.
            if (!game.CloudSave.Swap.IsReady && !losesAnswer) return false;
            // Goes into the old game after the sync is over, so the coins survive only if the
            // restart carries them into the new save.
            if (earnsMeanwhile) EarnCoins(5);
            // The game closes before the folder that it writes to, and the cable is mended before
            // the next game starts to use it.
            game.Dispose();
            data.Dispose();
            cable.Mend();
            (data, game, contest) = Start();
            return true;

            // A named function, so that the removal finds the handler that was added. Two equal
            // lambdas would not match.
            void Cut() => cable.Cut();
        }

        public void Dispose()
        {
            game.Dispose();
            data.Dispose();
            temp.Dispose();
        }

        /// <summary>Removes the mark of the last upload, which an earlier version did not store.</summary>
        public void ForgetMark()
        {
            // The text passes through a Document only to become Fields, and ToJson turns them
            // back, so just the mark is missing afterwards. The constructor has synced, so there
            // is a save to read.
            var synced = new Document(Path: "", Version: 0, JsonElement.Parse(game.SPrefs.GetString("LastSyncedSave"))).ToFields();
            synced.Remove("SavedBy");
            game.SPrefs.SetString("LastSyncedSave", synced.ToJson().GetRawText());
        }

        private void CopyTo(TempFolder other)
        {
            // Called on the original by the constructor of the copy. The game is closed first, so
            // that its files are complete and free to read, and is started again once they are
            // copied.
            game.Dispose();
            data.Dispose();
            Directory.CreateDirectory(other.PathOf("data"));
            foreach (var file in Directory.GetFiles(temp.PathOf("data")))
                File.Copy(file, Path.Combine(other.PathOf("data"), Path.GetFileName(file)));
            (data, game, contest) = Start();
        }

        private void WinLevel(int fireworks)
        {
            var level = game.MyDB.CurrentLevel;
            // One star for an even level, two for an odd one.
            var stars = 1 + level % 2;
            // Level, coins and stars change within one payment, whose deed is the name that the
            // function returns.
            game.PaidDeeds.Keep(() =>
            {
                game.SPrefs.SetInt(DBKeys.Level, level + 1);
                game.MyDB.Grant(RewardTypes.Coin, level);
                game.MyDB.Grant(RewardTypes.Star, stars);
                return DBKeys.Level;
            });
            // Each of the fireworks notes the win once more, in a write of its own.
            for (; fireworks > 0; fireworks--) game.PaidDeeds.Keep(() => DBKeys.Level);

            // A device that lags behind may win level 10 when the other has already reached 13.
            // The level must not fall, and a level won on both devices pays only once.
            player.Level = Math.Max(player.Level, level + 1);
            if (!player.Done.Add($"level {level}")) return;
            player.Coins += level;
            player.Stars += stars;
        }

        private void Decorate(string task)
        {
            // Looks only at this device. If the other has done the task unnoticed, both spend 2
            // stars, and the join must give 2 of them back, as the model subtracts them once.
            if (Tasks.Contains(task)) return;
            game.PaidDeeds.Keep(() =>
            {
                game.MyDB.Spend(RewardTypes.Star, 2);
                game.SPrefs.SetString(DBKeys.DecorationSaveData, JsonForms.Stored.Write(Tasks.Append(task)));
                return PaidDeeds.Of(DBKeys.DecorationSaveData, task);
            });
            if (player.Done.Add(task)) player.Stars -= 2;
        }

        /// <summary>Claims the next step of an event. Its weeks have only two days, so that a test sees several.</summary>
        private void ClaimStep()
        {
            // Whole division: days 0 and 1 are week 0, days 2 and 3 are week 1.
            var week = player.Day / 2;
            // The stored step counts only for the stored week. In a new week the steps begin at 1
            // again.
            var step = game.SPrefs.GetInt(Week) == week ? game.SPrefs.GetInt(Steps) + 1 : 1;
            game.Rewards.Claim([new(RewardTypes.Coin, 1000 + step)], () => true, () =>
            {
                game.SPrefs.SetInt(Week, week);
                game.SPrefs.SetInt(Steps, step);
                // Dated by the first day of the week, not by today, so that both devices give the
                // deed the same name if they claim on different days of one week.
                game.PaidDeeds.SetDeed(PaidDeeds.OfDay(Steps, GameOptions.FirstDayOfTests.AddDays(week * 2)));
            });
            player.LastWeek = week;
            if (player.Done.Add($"step {week} {step}")) player.Coins += 1000 + step;
        }

        /// <summary>
        /// Needs no check of the stock: a game has 60 deeds at most, and the player starts with
        /// 1000 whisks.
        /// </summary>
        private void SpendWhisk()
        {
            game.MyDB.Spend(RewardTypes.FlyingWhisk, 1);
            player.Whisks--;
        }

        /// <summary>There is one contest a day. A player who took part is paid once it is over.</summary>
        private void ScoreInContest()
        {
            // One point is enough to be owed the prize. Further points on that day, on either
            // device, add no second name to Done.
            contest.Change(score => score.Points++);
            player.Done.Add($"contest {game.Days.Today}");
        }

        /// <summary>
        /// Purchases are never merged, so each counts in full. The price can be 0, and 60 purchases
        /// at 49 coins stay far below the starting coins.
        /// </summary>
        private void BuyWhisks(int price)
        {
            game.Rewards.Buy(price, [new(RewardTypes.FlyingWhisk, 3)]);
            player.Coins -= price;
            player.Whisks += 3;
        }

        private int StockOf(RewardTypes kind) => game.MyDB.GetRewardData(kind);

        /// <summary>
        /// Opens the device's folder as a new run of the game. All devices give the same account
        /// key, and the clock is a function, so it follows the player's day while the game runs.
        /// </summary>
        private (DataFolder, GameRoot, PeriodRecord<Score>) Start()
        {
            var folder = new DataFolder(temp.PathOf("data"), Log.Silent);
            var root = new GameRoot(new()
            {
                Data = folder,
                CloudHost = cable,
                AccountKey = "the same",
                DeviceTime = () => GameOptions.FirstDayOfTests.AddDays(player.Day),
            });
            // These keys exist only in this test. They are registered on the new root, so this
            // must be repeated at each start, before a sync.
            root.CloudSave.UserData.FollowNumbers(Steps, Week);
            root.CloudSave.UserData.FollowTexts(Gift);
            root.Days.Remember(Gift);
            var store = new Vexo_CheckEventActivateDeActivate(root, Calendar);
            return (folder, root, new(root, store, store.GetTimerInstance(Contest), Contest, ended => ended.Record.Points > 0));
        }

        /// <summary>
        /// Drives the game's mailbox and clocks by hand until the task is done. Blocking on the
        /// task instead would wait forever for a clock that nobody advances. A failed task also
        /// counts as completed, and Result then throws its exception.
        /// </summary>
        private T Wait<T>(Task<T> task)
        {
            while (!task.IsCompleted)
            {
                game.Clocks.Mailbox.Settle();
                game.Clocks.Advance(0.1);
            }
            return task.Result;
        }
    }

    /// <summary>
    /// What the contest stores for one period. Start asks for more than zero points before an ended
    /// period owes a prize.
    /// </summary>
    private sealed class Score
    {
        public int Points { get; set; }
    }
}
