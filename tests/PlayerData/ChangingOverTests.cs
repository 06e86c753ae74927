/*
 * Plays one account on several simulated devices and checks that no coin of its games is lost or
 * counted twice, even when a write's answer never arrives. Each test builds its devices against
 * one shared cloud, where the order of construction matters: the first gives the account its game,
 * and later ones find it there. The coins dictionary is the ledger that devices enter earnings in
 * and that results are compared with. Work that may replace the game goes through Do, which
 * restarts the device on the same folder. Setting isOver ends the extra payments made at such
 * restarts, so that sums can be compared.
 */
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Year;

namespace Dornapel.Tests.PlayerData;

/// <summary>One account with two games, and devices that change from one to the other.</summary>
public sealed class ChangingOverTests
{
    private const string Name = "NameOfTheGame";

    /// <summary>
    /// The seed fixes the dice, so a failing course of play can be repeated by its number.
    /// </summary>
    public static IEnumerable<TheoryDataRow<ulong>> Seeds => Enumerable.Range(1, 40).Select(seed => new TheoryDataRow<ulong>((ulong)seed));

    /// <summary>
    /// xUnit makes a new instance of the class for each test case, so cloud, ledger and flag start
    /// afresh every time.
    /// </summary>
    private readonly TestCloud cloud = new();
    /// <summary>
    /// What each game must hold in the end, by its name. The sums lie far apart, so that a mix-up
    /// of two games shows in the coins too.
    /// </summary>
    private readonly Dictionary<string, int> coins = new() { ["A"] = 1000, ["B"] = 5000, ["C"] = 9000 };
    private bool isOver;

    [Fact]
    public void An_upload_whose_answer_was_lost_counts_once_when_another_device_has_changed_over_and_back()
    {
        using Device first = new(this, "A"), second = new(this, "B");
        second.Change();
        first.Sync();
        first.Earn(100);
        // Do restarts the device after this, and pays 7 more into the game before it goes. So the
        // cloud has the 100 without this device knowing it, and the 7 is still to be sent.
        first.Sync(losesAnswer: true);
        second.Change();
        second.Change();

        ExpectAll(first, second);
    }

    [Fact]
    public void A_game_that_comes_back_counts_once_where_the_answer_to_the_choice_was_lost()
    {
        using Device first = new(this, "A"), second = new(this, "B");
        second.Change();
        first.Sync();
        first.Earn(100);
        second.Change();
        first.Sync();
        first.Change(losesAnswer: true);

        ExpectAll(first, second);
    }

    [Fact]
    public void Whoever_changes_to_a_game_that_already_goes_on_elsewhere_joins_it()
    {
        using Device first = new(this, "A"), second = new(this, "B");
        first.Sync();
        first.Change();
        second.Sync();
        first.Change();
        // The second device last synced before the first changed back, and now changes to the very
        // game that the first is playing.
        second.Change();
        second.Earn(100);
        second.Sync();
        first.Sync();
        second.Change();
        second.Earn(10);
        second.Sync();
        first.Change();

        ExpectAll(first, second);
    }

    [Fact]
    public void A_game_comes_back_whole()
    {
        using Device first = new(this, "A"), second = new(this, "B");
        second.Change();
        first.Sync();
        // The saves below are compared entry by entry, so the 7 coins that Do pays at a restart
        // must stop before the first one is taken.
        isOver = true;
        second.Sync();
        first.Sync();
        var whole = first.Save;
        // Only game A is given the 42, so this proves that the save kept for comparison is that of
        // A and not of B.
        Assert.Contains(whole, one => one is { Key: DBKeys.FlyingWhiskStorageKey, Value: 42 });

        for (var i = 0; i < 3; i++)
        {
            second.Change();
            first.Sync();
            Assert.NotEqual(whole, first.Save);
            first.Change();
            second.Sync();
            Assert.Equal(whole, first.Save);
            Assert.Equal(whole, second.Save);
        }
    }

    /// <summary>At another server it has been synced, and this one knows nothing of it.</summary>
    [Fact]
    public void A_game_that_was_not_chosen_is_kept_also_when_it_has_no_news()
    {
        using var device = new Device(this, "A");
        device.TakeAccounts();
        Assert.Equal("A", device.Offered);
    }

    [Fact]
    public void A_choice_that_never_reached_the_cloud_leaves_no_second_state_of_the_accounts_game()
    {
        using Device first = new(this, "A"), second = new(this, "B", goesOn: false, losesFirst: true);
        for (var i = 0; i < 3; i++)
        {
            // The choice lost in the constructor was for B, but then the account's A was taken. A
            // leftover state of B would show as a wrong name in one of these rounds.
            Assert.Equal(("A", "B"), (second.Game, second.Offered));
            second.Change();
            Assert.Equal(("B", "A"), (second.Game, second.Offered));
            second.Change();
        }
    }

    [Fact]
    public void Who_has_changed_over_elsewhere_is_not_asked_as_if_the_game_here_still_went_on()
    {
        using Device first = new(this, "A"), second = new(this, "B");
        first.Sync();
        first.Change();
        // The first device has gone back to A, but the second has not synced since and still plays
        // B. Nothing is offered until its own sync brings it to A, with B set aside.
        Assert.Equal(("B", null), (second.Game, second.Offered));
        second.Sync();
        Assert.Equal(("A", "B"), (second.Game, second.Offered));
    }

    [Fact]
    public void A_choice_whose_answer_was_lost_is_not_taken_for_that_of_a_later_game()
    {
        using var device = new Device(this, "A");
        isOver = true;
        Assert.True(device.IsAskedWith("B"));
        device.Choose(losesAnswer: true);
        // The choice of B did reach the cloud, so the restarted device must find it there and not
        // ask again. The next line begins a game C, for which that old choice must not count.
        Assert.False(device.IsAsked);
        Assert.True(device.IsAskedWith("C"));
    }

    [Fact]
    public void What_another_device_earns_after_a_choice_whose_answer_was_lost_stays()
    {
        using Device first = new(this, "A"), second = new(this, "");
        // Without this, Do would pay 7 coins at the restart after the choice, while the sums at
        // the end allow only for the 1000.
        isOver = true;
        Assert.True(first.IsAskedWith("B"));
        first.Choose(losesAnswer: true);
        second.Sync();
        Assert.Equal("B", second.Game);
        var before = second.Coins;
        second.Earn(1000);
        second.Sync();
        first.SignInAgain();
        second.Sync();
        Assert.Equal((before + 1000, before + 1000), (first.Coins, second.Coins));
    }

    [Fact]
    public void A_new_device_has_both_when_the_others_are_gone()
    {
        // Both devices are disposed here, but cloud and ledger belong to the test and stay. The
        // new devices bring no game, so both games can only come from the cloud.
        using (Device first = new(this, "A"), second = new(this, "B")) ExpectAll(first, second);
        using Device third = new(this, "", level: 1), fourth = new(this, "", level: 1);

        third.Change();
        ExpectAll(third, fourth);
    }

    [Fact]
    public void What_a_device_wins_that_has_sent_nothing_yet_belongs_to_the_game_that_it_was_given()
    {
        using Device first = new(this, "A"), second = new(this, "B"), third = new(this, "", level: 1);
        second.Change();
        // The account has changed over since the third device was built, and that one has not
        // synced. Earn enters the 50 for the game it still holds, and there ExpectAll looks for
        // them.
        third.Earn(50);

        ExpectAll(first, second, third);
    }

    [Fact]
    public void A_new_account_on_a_device_that_another_has_left_has_a_game_of_its_own_too()
    {
        using Device first = new(this, "A", isHandedOn: true), second = new(this, "B");
        first.Earn(50);

        ExpectAll(first, second);
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void However_often_he_changes_over_all_that_was_earned_in_either_game_counts_once(ulong seed)
    {
        var dice = new Dice(seed);
        using Device first = new(this, "A"), second = new(this, "B", goesOn: seed % 2 == 0);
        for (var i = 0; i < 30; i++)
        {
            // Of six values three earn, two sync and one changes over. Whether the answer is lost
            // is drawn each time, but has no effect on earning.
            var (device, what, loses) = (dice.Pick([first, second]), dice.Next(6), dice.Next(3) == 0);
            if (what < 3) device.Earn(1 + dice.Next(50));
            else if (what < 5) device.Sync(loses);
            else device.Change(loses);
        }
        ExpectAll(first, second);
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void A_third_game_drives_out_none(ulong seed)
    {
        // The seed also decides whose game goes on: with 1 the second device takes the account's
        // game and the third keeps its own, with 6 it is the other way round.
        var dice = new Dice(seed);
        using Device first = new(this, "A"), second = new(this, "B", goesOn: seed % 2 == 0), third = new(this, "C", goesOn: seed % 3 > 0);
        Device[] all = [first, second, third];
        for (var i = 0; i < 30; i++)
        {
            var (device, what, loses) = (dice.Pick(all), dice.Next(6), dice.Next(3) == 0);
            if (what < 3) device.Earn(1 + dice.Next(50));
            else if (what < 5) device.Sync(loses);
            else device.Change(loses);
        }
        isOver = true;
        var seen = new Dictionary<string, int>();
        for (var i = 0; i < 9; i++)
        {
            // One round is not enough, as a device may send something that those before it in the
            // list have yet to fetch.
            for (var round = 0; round < 3; round++)
                foreach (var device in all) device.Sync();
            // Each device in turn is seen three times and changes after each, since i / 3 gives 0,
            // 0, 0, 1, 1, 1, 2, 2, 2. A later sight of a game replaces the earlier, and a game
            // that was driven out would be missing from the comparison.
            seen[all[i / 3].Game] = all[i / 3].Coins;
            all[i / 3].Change();
        }
        Assert.Equal(coins.OrderBy(one => one.Key), seen.OrderBy(one => one.Key));
    }

    /// <summary>
    /// Lets the devices settle and compares them with the ledger, first in the game that goes on
    /// and then in the other. Needs at least two devices, as the first changes after one pass and
    /// the second after the next.
    /// </summary>
    private void ExpectAll(params Device[] devices)
    {
        isOver = true;
        for (var game = 0; game < 2; game++)
        {
            for (var round = 0; round < 3; round++)
                foreach (var device in devices) device.Sync();
            // All must play the same game as the first device and hold exactly the ledger's sum
            // for it. Too little means something was lost, too much that it counted twice.
            Assert.All(devices, device => Assert.Equal((devices[0].Game, coins[devices[0].Game]), (device.Game, device.Coins)));
            devices[game].Change();
        }
    }

    private sealed class Device : IDisposable
    {
        /// <summary>
        /// Read from the current root each time, so it is right after a restart too. Empty for a
        /// device that has no named game.
        /// </summary>
        public string Game => root.SPrefs.GetString(Name);

        public int Coins => root.SPrefs.GetInt(DBKeys.CoinsStorage);

        /// <summary>
        /// Copied into a list and sorted by key, so that a save taken earlier stays as it was and
        /// two of them can be compared in order.
        /// </summary>
        public IEnumerable<KeyValuePair<string, object?>> Save => [.. root.CloudSave.UserData.GetUserData().OrderBy(one => one.Key)];

        /// <summary>The game that he could change to; null for none.</summary>
        public object? Offered => SignIn() is var (id, owner, _) && Wait(root.CloudSave.FindTwoGames(id, owner, isHis: true)) is var games
            && games.IsThere ? games.Value.Device[Name] : null;

        private readonly TempFolder temp = new();
        private readonly Cable cable;
        private readonly ChangingOverTests all;
        private DataFolder data;
        /// <summary>
        /// Replaced together with the data folder at each restart. Work given to Do must therefore
        /// read this field when it runs, for a root kept from before may be disposed.
        /// </summary>
        private GameRoot root;

        /// <summary>Signs in with a game of its own.</summary>
        /// <param name="goesOn">Where the account has one, this is chosen.</param>
        /// <param name="losesFirst">He has chosen his own before, and that never reached the cloud.</param>
        /// <param name="isHandedOn">Another account has played here before, and this one is new.</param>
        public Device(
            ChangingOverTests all, string name, bool goesOn = true, int level = 10, bool isHandedOn = false, bool losesFirst = false)
        {
            (this.all, cable) = (all, new(all.cloud, isRemote: false, server: null));
            (data, root) = Start();
            var (id, owner, marks) = SignIn();
            // This comes before the game gets its name and coins, as it may restart the device,
            // and the values have to go into the root that remains.
            if (isHandedOn) Do(() => Assert.True(Wait(root.CloudSave.MoveTo(id, ("", owner), marks))), losesAnswer: false);
            root.SPrefs.SetInt(DBKeys.Level, level);
            // Starts with the ledger's sum, so both agree from the beginning; a name that is not
            // in it gives 0.
            root.SPrefs.SetInt(DBKeys.CoinsStorage, all.coins.GetValueOrDefault(name));
            root.SPrefs.SetString(Name, name);
            root.SPrefs.SetInt(DBKeys.FlyingWhiskStorageKey, name == "A" ? 42 : 0);
            // A device that was handed on skips the search and is signed in below as having
            // nothing to choose.
            var games = isHandedOn ? new(CloudStatus.Missing) : Wait(root.CloudSave.FindTwoGames(id, owner, isHis: false));
            if (losesFirst)
            {
                // Unlike a lost answer, the write itself is lost here: TakeOver fails and the
                // cloud stays as it was.
                cable.LosesWrites = true;
                Assert.False(Wait(root.CloudSave.TakeOver(id, owner, marks, isAside: false)));
                cable.LosesWrites = false;
            }
            if (!games.IsThere) root.CloudSave.Sign(marks);
            else Do(() => Assert.True(Wait(goesOn
                ? root.CloudSave.TakeOver(id, owner, marks, isAside: false)
                : root.CloudSave.MoveTo(id, (SaveUserDataScript.OtherGameOf(owner), owner), marks))), losesAnswer: false);
            // Brings this game to the account before the next device is built, which may then find
            // it.
            Sync();
        }

        /// <summary>
        /// Pays the device and the ledger alike. The game must be in the ledger: an empty name
        /// would throw.
        /// </summary>
        public void Earn(int amount)
        {
            root.Rewards.Grant([new(RewardTypes.Coin, amount)]);
            all.coins[Game] += amount;
        }

        /// <param name="losesAnswer">The write reaches the cloud, and the game is killed before it hears of it.</param>
        public void Sync(bool losesAnswer = false) => Do(() => Wait(root.CloudSave.DataSyncNew(restores: () => true)), losesAnswer);

        /// <summary>Signs out and in, and takes the game that was set aside.</summary>
        public void Change(bool losesAnswer = false)
        {
            // Runs outside Do, so it neither loses its answer nor restarts the game. Only the
            // write of the change itself can be cut off.
            Wait(root.CloudSave.DataSyncNew());
            var (id, owner, marks) = SignIn();
            // The result is not used: the change is tried even when no game is on offer.
            Wait(root.CloudSave.FindTwoGames(id, owner, isHis: true));
            // Another device may have changed over while he was asked.
            Do(() => Wait(root.CloudSave.TakeOver(id, owner, marks, isAside: true)), losesAnswer);
        }

        /// <summary>He has to choose between the game here, to which nobody has signed in, and the account's.</summary>
        public bool IsAsked => SignIn() is var (id, owner, _) && Wait(root.CloudSave.FindTwoGames(id, owner, isHis: false)).IsThere;

        /// <summary>Whoever played here has deleted his data, and a new game was begun.</summary>
        public bool IsAskedWith(string name)
        {
            Do(root.CloudSave.BeginAnew, losesAnswer: false);
            // Set only after Do, which may have put a new root in place of the one that was begun
            // anew.
            root.SPrefs.SetInt(DBKeys.Level, 10);
            root.SPrefs.SetString(Name, name);
            return IsAsked;
        }

        public void Choose(bool losesAnswer)
        {
            var (id, owner, marks) = SignIn();
            Do(() => Wait(root.CloudSave.TakeOver(id, owner, marks, isAside: false)), losesAnswer);
        }

        /// <summary>As CommonSigninManager.Adopt does when there is nothing to choose.</summary>
        public void SignInAgain()
        {
            // This way is open only when the cloud knows of the earlier choice; otherwise he would
            // have to be asked.
            Assert.False(IsAsked);
            var (_, _, marks) = SignIn();
            root.CloudSave.ForgetLastSync();
            root.CloudSave.Sign(marks);
            Sync();
        }

        public void TakeAccounts()
        {
            var (id, owner, marks) = SignIn();
            var owners = (SaveUserDataScript.OtherGameOf(owner), owner);
            Do(() => Assert.True(Wait(root.CloudSave.MoveTo(id, owners, marks))), losesAnswer: false);
        }

        public void Dispose()
        {
            // The root goes first because it works on the data folder, and that lies within the
            // temporary one.
            root.Dispose();
            data.Dispose();
            temp.Dispose();
        }

        /// <summary>
        /// Runs the work and restarts the device if a swap is ready or the answer was lost;
        /// otherwise the game just goes on. With a lost answer the cable is cut at the write, and
        /// mended before the new start.
        /// </summary>
        private void Do(Action work, bool losesAnswer)
        {
            if (losesAnswer) cable.Writing += Cut;
            work();
            // Removing a handler that was never added does nothing, so this needs no condition.
            cable.Writing -= Cut;
            if (!root.CloudSave.Swap.IsReady && !losesAnswer) return;
            // Something is still paid into a game that is about to go.
            if (!all.isOver && Game != "") Earn(7);
            root.Dispose();
            data.Dispose();
            cable.Mend();
            (data, root) = Start();

            void Cut() => cable.Cut();
        }

        /// <summary>
        /// Signs in at the cloud and gives the marks that tie a save to this account. They are only
        /// returned here; Sign, TakeOver or MoveTo receives them.
        /// </summary>
        private (string Id, string Owner, Fields Marks) SignIn()
        {
            var account = Wait(root.Cloud.SignIn()).Value!;
            var owner = SaveOwner.Of(root.Cloud.HostName, account);
            return (account.PlayerId, owner, new()
            {
                [TeamChatModuleCommonStringKeys.IsLoggedIn] = 1,
                [DBKeys.UserUniqueIDForDataSave] = account.PlayerId,
                [SaveUserDataScript.OwnerKey] = owner,
            });
        }

        private (DataFolder, GameRoot) Start()
        {
            // The same path at every start, so a restarted game finds what the last one had saved.
            var folder = new DataFolder(temp.PathOf("data"), Log.Silent);
            var game = new GameRoot(new() { Data = folder, CloudHost = cable, AccountKey = "the same" });
            // Belongs to this one root, so it is repeated at each start. The tests tell games
            // apart by this text, which has to travel with the save.
            game.CloudSave.UserData.FollowTexts(Name);
            return (folder, game);
        }

        private T Wait<T>(Task<T> task)
        {
            // Nothing here waits for real time: the mailbox is emptied and the game's clocks move
            // on by 0.1 until the task is done. If it failed, Result throws and the test fails
            // with it.
            while (!task.IsCompleted)
            {
                root.Clocks.Mailbox.Settle();
                root.Clocks.Advance(0.1);
            }
            return task.Result;
        }
    }
}
