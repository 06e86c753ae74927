/*
 * Plays through a simulated household whose devices share one cloud, to check that no reward is
 * lost or counted twice when accounts hold several games. A test adds devices with named games,
 * lets them earn, sync, switch, sign out or lose connections, and then compares all games with the
 * whisks that the household expects. The order of the steps is the test: which device syncs first
 * decides what the cloud knows when the next one arrives. Some tests write to the cloud or to the
 * preferences directly, to build situations that the current game doesn't produce. Two tests draw
 * their steps from seeded dice, so that a failing seed can be played again.
 */
using System.Text.Json;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Online;

namespace Dornapel.Tests.PlayerData;

/// <summary>Accounts with several saves, here called games, and devices that switch between them.</summary>
public sealed class SwitchingGamesTests : IDisposable
{
    /// <summary>
    /// Each seed is a test case of its own and fixes the dice, so a failure names the run to
    /// repeat.
    /// </summary>
    public static IEnumerable<TheoryDataRow<int>> Seeds => Enumerable.Range(1, 12).Select(seed => new TheoryDataRow<int>(seed));

    /// <summary>The id that the cloud gives to the first account.</summary>
    private const string FirstAccount = "1";

    private readonly Household home = new();

    [Fact]
    public void An_upload_with_a_lost_answer_counts_once_after_another_device_switched_games_and_back()
    {
        var (first, second) = TwoDevices();
        // The account is on B after TwoDevices, so this brings A back, and the first device earns
        // its 100 in the account's current game.
        second.SwitchGames();
        first.Sync();
        first.Earn(100);
        // The upload arrives, but the first device doesn't learn of it and still takes the 100 as
        // unsent.
        first.LoseAnswer().Sync();
        second.SwitchGames();
        // Two switches set A aside and bring it back. The first device must still recognise its
        // own upload in it, or the 100 would count twice.
        second.SwitchGames();

        home.ExpectAll("A", "B");
    }

    [Fact]
    public void After_the_account_switched_games_elsewhere_the_player_is_not_asked_to_choose_again()
    {
        var (first, second) = TwoDevices();
        first.ComeHome();
        first.SwitchGames();
        // The second device last played B, while the account has moved on to A. Signing in again
        // must follow the account, not treat B as a new game to choose from.
        second.SignOut();
        second.SignIn();
        Assert.Equal(("A", ""), (second.Game, second.Offered));
    }

    [Fact]
    public void A_game_that_was_set_aside_comes_back_complete()
    {
        var (first, second) = TwoDevices();
        first.ComeHome();
        // Otherwise, a device would earn a reward before each switch.
        home.HasStoppedEarning = true;
        // Gives A an entry besides the whisks that must come back, too.
        first.Root.SPrefs.SetInt(DBKeys.CoinsStorage, 42);
        first.Sync();
        // Taken after the sync, so that it is the state that the cloud has of A.
        var whole = EntriesOf(first);
        // The second round shows that a game which has been set aside and restored once survives
        // it again without slowly losing entries.
        for (var i = 0; i < 2; i++)
        {
            second.ComeHome();
            second.SwitchGames();
            first.Sync();
            // Proves that the switch really reached this device. Otherwise, the comparisons below
            // would hold without any restoring.
            Assert.NotEqual(whole, EntriesOf(first));
            first.SwitchGames();
            second.Sync();
            Assert.Equal(whole, EntriesOf(first));
            Assert.Equal(whole, EntriesOf(second));
        }

        // Sorted, because the comparison depends on order, and copied into a list, so that the
        // snapshot doesn't change with the device.
        static IEnumerable<KeyValuePair<string, object?>> EntriesOf(Household.Device device) =>
            [.. device.Root.CloudSave.UserData.GetUserData().OrderBy(entry => entry.Key)];
    }

    [Theory]
    [InlineData(Household.ThisDevice, "B")]
    [InlineData(Household.YourAccount, "A")]
    public void A_player_whose_choice_reached_the_cloud_is_not_asked_again_after_a_lost_answer(string choice, string game)
    {
        Household.Device first = home.Add("A"), second = home.Add("B");
        first.SignIn();
        // The second write of a sign-in sends the player's choice.
        second.LoseAnswer(write: 2).SignIn(choice);
        // The choice is in the cloud, but the device doesn't know that and counts as signed out.
        Assert.False(second.IsSignedIn);
        // Both devices go on earning before the second one returns, so the cloud's save is no
        // longer the one that the lost answer was about.
        second.Earn(5);
        first.Sync();
        first.Earn(3);
        first.Sync();
        second.Cable.Mend();

        // If the player were asked again, this choice would change the game.
        var oppositeChoice = choice == Household.ThisDevice ? Household.YourAccount : Household.ThisDevice;
        second.SignIn(oppositeChoice);

        Assert.Equal((game, ""), (second.Game, second.Offered));
        home.ExpectAll("A", "B");
    }

    [Fact]
    public void A_choice_that_never_reached_the_cloud_changes_nothing()
    {
        Household.Device first = home.Add("A"), second = home.Add("B");
        first.SignIn();
        second.Cable.LosesWrites = true;
        second.SignIn();
        second.Cable.LosesWrites = false;
        // The device keeps its own game and stays signed out, as if it had never tried.
        Assert.Equal(("B", false), (second.Game, second.IsSignedIn));
        first.Sync();
        // Had the lost choice arrived in part, this sync would have brought B to the first device.
        Assert.Equal("A", first.Game);

        second.SignIn(Household.YourAccount);
        home.ExpectAll("A", "B");
    }

    [Fact]
    public void Unsent_progress_of_an_account_joins_its_game_before_the_player_chooses()
    {
        var device = home.Add("A");
        device.SignIn();
        // The 50 whisks of A stay on this device while Bob uses it, and even his deletion must not
        // remove them.
        device.SignOutUnsent(earned: 50);
        device.Restart(account: "Bob");
        device.SignIn();
        device.Delete();
        // Deleting also signs out, so B belongs to no account yet.
        device.Begin("B");
        device.Restart(account: "Ann");

        device.SignIn();
        // B goes on, and A is offered as the other choice. By then A must contain the 50 whisks,
        // or choosing B would leave them behind.
        Assert.Equal(("B", "A"), (device.Game, device.Offered));
        home.ExpectAll("A", "B");
    }

    [Fact]
    public void A_new_device_gets_all_games_when_the_others_are_lost()
    {
        var (first, second) = TwoDevices();
        // Both devices hand in their progress first, since from here on the cloud is the only
        // source.
        first.ComeHome();
        second.ComeHome();
        // The list is cleared without closing the devices, so the test disposes them itself at the
        // end.
        home.Devices.Clear();
        home.Add(game: "").SignIn();
        home.Add(game: "").SignIn();

        home.ExpectAll("A", "B");
        first.Dispose();
        second.Dispose();
    }

    /// <summary>The cloud keeps three games.</summary>
    [Fact]
    public void A_game_without_room_in_the_cloud_replaces_no_other_and_can_still_be_chosen()
    {
        string[] games = ["A", "B", "C", "D", "E"];
        var device = home.Add("A");
        device.SignIn();
        foreach (var game in games[1..])
        {
            device.SignOut();
            // Starts afresh on the same device.
            device.Root.CloudSave.Swap.Prepare(device.Root.CloudSave.UserData.GetDefaultValues(), wipes: true);
            device.Restart();
            device.Begin(game);
            // Every new game is continued, except C, which is set aside at once.
            device.SignIn(game == "C" ? Household.YourAccount : Household.ThisDevice);
        }

        home.ExpectAll(games);
    }

    /// <summary>This happens when the player comes home and closes the window at once.</summary>
    [Fact]
    public void Rewards_earned_during_a_sync_count_once_even_if_the_next_sync_starts_at_once()
    {
        Household.Device first = home.Add("A"), second = home.Add(game: "");
        first.SignIn();
        second.SignIn();
        second.Earn(100);
        second.Sync();
        // Gives the first device something to send as well, so the sync has to join 1 and 100.
        first.Earn(1);
        var save = first.Root.CloudSave;
        var mailbox = first.Root.Clocks.Mailbox;
        // Not awaited, so that the 10 whisks can be earned between its start and its end.
        var syncAtHome = save.DataSyncNew(restores: () => true);
        mailbox.Deliver();
        first.Earn(10);
        // Starts before the first sync has settled. Both may have seen the same 10 whisks as
        // unsent, which must still count once.
        var syncOnClosing = save.DataSyncNew();
        mailbox.Settle();
        Assert.True(syncAtHome.IsCompleted && syncOnClosing.IsCompleted);
        // After a restart only stored data counts, so the check can't be met by values left in
        // memory.
        first.Restart();
        home.ExpectAll("A");
    }

    [Fact]
    public void A_new_account_has_the_rewards_of_both_devices_even_if_one_lost_its_first_upload()
    {
        Household.Device first = home.Add(game: ""), second = home.Add("B");
        var initialWhisks = first.Whisks;
        first.SignIn();
        // The handler starts losing writes during the sign-in: the device gets signed in, but its
        // first upload doesn't arrive.
        second.Cable.Writing += LoseLaterWrites;
        second.SignIn();
        // Must go before LosesWrites is reset, or the next write would set it again.
        second.Cable.Writing -= LoseLaterWrites;
        Assert.True(second.IsSignedIn);
        first.Begin("A");
        first.Sync();
        // Keeps the syncs below from adding rewards that the sum doesn't expect.
        home.HasStoppedEarning = true;
        second.Cable.LosesWrites = false;
        second.Sync();
        first.Sync();
        // Both saves contain the initial whisks, which count only once.
        Assert.Equal(home.ExpectedWhisks["A"] + home.ExpectedWhisks["B"] - initialWhisks, first.Whisks);

        void LoseLaterWrites() => second.Cable.LosesWrites = true;
    }

    /// <summary>The cloud keeps A, B and D. It has no room for C, which is still on the third device.</summary>
    [Fact]
    public void All_four_games_of_an_account_survive_when_only_the_third_device_is_left()
    {
        foreach (var game in (string[])["A", "B", "C", "D"])
        {
            home.Add(game);
            home.Devices[^1].SignIn();
        }
        // The array is built before the loop begins, so removing devices doesn't shift the
        // positions it was filled from.
        foreach (var lost in (Household.Device[])[home.Devices[0], home.Devices[1], home.Devices[3]])
        {
            lost.Dispose();
            home.Devices.Remove(lost);
        }
        home.ExpectAll("A", "B", "C", "D");
    }

    [Fact]
    public void Deleting_removes_all_games_from_the_cloud_and_this_device_including_those_set_aside()
    {
        var (first, second) = TwoDevices();
        // Puts A in play and B aside, so the deletion has to reach both kinds of saves.
        second.SwitchGames();
        second.Delete();

        Assert.Equal("{}", second.Root.SPrefs.GetString("SavesPutAside"));
        Assert.Null(home.Cloud.Staff.Read(DocumentPaths.GetOtherSaves(FirstAccount)));
        second.Begin("C");
        second.SignIn();
        // The new game meets an account without any, so there is nothing to choose between.
        Assert.Equal("", second.Offered);
        first.ComeHome();
        // The first device still had its old game when it came home and must not bring it back to
        // the cloud.
        home.ExpectAll("C");
    }

    [Fact]
    public void Deleting_data_that_another_device_has_deleted_succeeds_and_keeps_the_game_begun_since()
    {
        Household.Device first = home.Add("A"), second = home.Add(game: "");
        first.SignIn();
        second.SignIn();
        first.Delete();
        first.Begin("B");
        // The account now has a new game B, while the second device still holds the deleted A.
        first.SignIn();

        // Deletes through the real buttons. The request is about A, which is already gone, so it
        // must report success and leave B alone.
        second.Driven.Drive("press Settings; press DeleteData; press Delete data; press Delete for good; wait 1")
            .Expect(look => look.Texts.Contains("Starting fresh") && !look.Texts.Contains("Your data couldn't be deleted!"));
        home.ExpectAll("B");
    }

    [Fact]
    public void Offline_progress_on_a_shared_device_is_kept_however_many_others_play_meanwhile()
    {
        var device = home.Add("A");
        device.SignIn();
        device.SignOutUnsent(earned: 50);
        // Nine guests one after another would push Ann's entry out if the device kept only the
        // latest few.
        foreach (var guest in Enumerable.Range(1, 9))
        {
            device.Restart($"Guest {guest}");
            device.SignIn();
            // The date that the game has stored would be in the future for the cloud, whose clock stands still here.
            device.Root.SPrefs.SetString(DBKeys.WelcomeRewardCollectDate, Timers.Text(Game.GameOptions.FirstDayOfTests));
            device.SignOut();
        }

        device.Restart("Ann");
        device.SignIn();
        Assert.Equal(("A", home.ExpectedWhisks["A"]), (device.Game, device.Whisks));
    }

    [Fact]
    public void Unsent_progress_of_an_account_deleted_elsewhere_is_dropped()
    {
        Household.Device shared = home.Add("A"), other = home.Add(game: "");
        shared.SignIn();
        other.SignIn();
        // Ann's 50 whisks stay on the shared device and outlive the game they belong to, which the
        // other device deletes.
        shared.SignOutUnsent(earned: 50);
        shared.Restart("Bob");
        shared.SignIn();
        other.Delete();

        shared.SignOut();
        shared.Restart("Ann");
        shared.SignIn();
        Assert.Equal(("", ""), (shared.Game, shared.Offered));
        // The cloud has a new game at level 1. Sending the old progress would have brought A's
        // level back.
        Assert.Equal(1, home.Cloud.Staff.Read(DocumentPaths.GetSavaUserDataDetails(FirstAccount))!.Int(DBKeys.Level));
        // The quotes make the search match the game's whole name in the JSON, not any letter A.
        Assert.DoesNotContain("\"A\"", shared.Root.SPrefs.GetString("SavesPutAside"));
    }

    [Fact]
    public void A_game_continued_in_a_newer_version_is_not_changed_and_unsent_progress_waits()
    {
        var (first, _) = TwoDevices();
        first.Cable.Cut();
        // Earned in A without a connection, while the account's current game is B.
        first.Earn(50);
        var path = DocumentPaths.GetOtherSaves(FirstAccount);
        var otherGames = home.Cloud.Staff.Read(path)!;
        // B is current, so A must be the only entry here; Single fails if the situation is any
        // other.
        var name = otherGames.Keys.Single();
        // Only a newer version has this level.
        var newer = FieldsIn(otherGames[name]);
        newer[DBKeys.Level] = 140;
        home.Cloud.Staff.Set(path, new() { [name] = newer });

        first.ComeHome();
        first.SwitchGames();

        // The switch back to A doesn't happen, because this version can't continue level 140, and
        // the player isn't asked either.
        Assert.Equal(("B", ""), (first.Game, first.Offered));
        Assert.True(JsonElement.DeepEquals(newer.ToJson(), home.Cloud.Staff.Read(path)![name]));
        // A stays aside on the device with its 50 unsent whisks, to be joined once the game can be
        // read.
        Assert.Contains("\"A\"", first.Root.SPrefs.GetString("SavesPutAside"));

        // Puts the earlier save back, with a level that this version has.
        home.Cloud.Staff.Set(path, otherGames.ToFields());
        home.ExpectAll("A", "B");
    }

    [Fact]
    public void Choosing_a_game_that_no_longer_exists_keeps_the_current_one()
    {
        var device = home.Add("A");
        device.SignIn();
        device.SignOut();
        var save = device.Root.CloudSave;
        // Signs in to the cloud service alone, without the steps that follow in the game, so that
        // Choose can be called with a game that isn't there.
        device.Driven.Await(device.Root.Cloud.SignIn());
        var owner = device.Root.SPrefs.GetString(SaveUserDataScript.OwnerKey);
        // The missing game is no failure: the call reports success and goes on with A.
        Assert.True(device.Driven.Await(save.Choose(FirstAccount, owner, game: "gone")));
        // A is still the current game, not one of the others.
        Assert.Null(home.Cloud.Staff.Read(DocumentPaths.GetOtherSaves(FirstAccount)));
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void All_rewards_in_all_games_count_once_through_any_switches_and_lost_connections(int seed)
    {
        var dice = new Dice((ulong)seed);
        // Even seeds play with two games, odd ones with three, and each game begins on its own
        // device.
        string[] games = seed % 2 == 0 ? ["A", "B"] : ["A", "B", "C"];
        foreach (var game in games)
        {
            home.Add(game);
            home.Devices[^1].SignIn(dice.Pick([Household.ThisDevice, Household.YourAccount]));
        }
        for (var i = 0; i < 14; i++)
        {
            var device = dice.Pick(home.Devices);
            // Two of the drawn values arrange a fault before the step: the device dies at one of
            // its coming writes, or an answer gets lost. Otherwise, the step runs undisturbed. A
            // fault may also strike in a later round.
            var fault = dice.Next(4);
            if (fault == 0) device.DieAtWrite(1 + dice.Next(12));
            if (fault == 1) device.LoseAnswer(1 + dice.Next(3));
            switch (dice.Next(8))
            {
                case 0 or 1: device.Earn(1 + dice.Next(50)); break;
                case 2 or 3: device.Sync(); break;
                case 4: device.Restart(); break;
                case 5: device.Cable.Mend(); break;
                case 6: device.SwitchGames(); break;
                default:
                    device.SignOut();
                    // Signs in again after any lost connection, going on with the game that is in
                    // play.
                    device.SignIn(Household.PlayingNow);
                    break;
            }
        }
        home.ExpectAll(games);
    }

    [Theory]
    [MemberData(nameof(Seeds))]
    public void Players_who_share_devices_keep_their_own_games_and_get_no_others(int seed)
    {
        var dice = new Dice((ulong)seed);
        // The second account is drawn: Ann twice gives two devices of one account, Ann and Bob two
        // accounts that will swap devices.
        foreach (var account in (string[])["Ann", dice.Pick(["Ann", "Bob"])])
            home.Add($"G{home.ExpectedWhisks.Count}", account).SignIn(dice.Pick([Household.ThisDevice, Household.YourAccount]));
        for (var i = 0; i < 10; i++)
        {
            var device = dice.Pick(home.Devices);
            switch (dice.Next(10))
            {
                case 0 or 1 or 2: device.Earn(1 + dice.Next(50)); break;
                case 3: device.Sync(); break;
                case 4: device.Cable.Cut(); break;
                case 5: device.Cable.Mend(); break;
                // If the guard fails, because the device is signed out or cut off, the value falls
                // to the default branch and the device changes hands.
                case 6 when device.IsSignedIn && !device.Cable.IsCut: device.Delete(); break;
                case 7: device.SwitchGames(); break;
                default:
                    // Signing out while cut off leaves the progress unsent on the device. It is
                    // mended before the other player signs in.
                    if (dice.Next(2) == 0) device.Cable.Cut();
                    device.SignOut();
                    device.Cable.Mend();
                    device.Restart(device.Account == "Ann" ? "Bob" : "Ann");
                    device.SignIn(dice.Pick([Household.ThisDevice, Household.YourAccount]));
                    break;
            }
            // A deletion or a new account leaves no game in play. The count of known games gives
            // the next one a name that isn't taken.
            if (device.Game == "") device.Begin($"G{home.ExpectedWhisks.Count}");
        }
        home.ExpectOwn("Ann", "Bob");
    }

    /// <summary>An earlier version gave an id only to games that it had sent, so C has none.</summary>
    [Fact]
    public void Games_set_aside_by_an_earlier_version_can_be_continued()
    {
        const string idOfB = "0b0b";
        Household.Device device = home.Add("A"), bobsDevice = home.Add("D", "Bob");
        device.SignIn();
        bobsDevice.SignIn();
        var prefs = device.Root.SPrefs;
        var ownerAnn = prefs.GetString(SaveUserDataScript.OwnerKey);
        var ownerBob = bobsDevice.Root.SPrefs.GetString(SaveUserDataScript.OwnerKey);
        // Five whisks of B and seven of D are not sent yet.
        home.ExpectedWhisks["B"] = 2005;
        home.ExpectedWhisks["C"] = 3000;
        home.ExpectedWhisks["D"] += 7;
        home.Cloud.Staff.Set(DocumentPaths.GetOtherSaves(FirstAccount), new()
        {
            [idOfB] = SaveOf("B", 2000, "SavedBy", new Fields { ["game"] = idOfB, ["anotherDevice"] = 3 }),
        });

        // The earlier version didn't store the account.
        var synced = FieldsIn(JsonElement.Parse(prefs.GetString("LastSyncedSave")));
        synced.Remove("account");
        prefs.SetString("LastSyncedSave", Text(synced));
        // The list as the earlier version left it: keys begin with the owner, and further games of
        // one owner get an ending. B's entry carries the last common save of 2000 whisks, so
        // joining it with the cloud's 2000 must add just 5.
        prefs.SetString("SavesPutAside", Text(new()
        {
            [$"{ownerAnn} other"] = SaveOf("B", 2005, "LastSyncedSave", Text(new()
            {
                ["device"] = "this",
                ["game"] = idOfB,
                ["common"] = SaveOf("B", 2000),
            })),
            [$"{ownerAnn} other 2"] = SaveOf("C", 3000),
            [ownerBob] = SaveOf("D", home.ExpectedWhisks["D"], "LastSyncedSave", bobsDevice.Root.SPrefs.GetString("LastSyncedSave")),
        }));

        // Bob's own device leaves, so his 7 unsent whisks exist only in the list on Ann's device.
        bobsDevice.Dispose();
        home.Devices.Remove(bobsDevice);
        home.ExpectAll("A", "B", "C");
        device.SignOut();
        device.Restart("Bob");
        device.SignIn();
        Assert.Equal(("D", home.ExpectedWhisks["D"]), (device.Game, device.Whisks));

        // Starts from the device's current entries and replaces those that tell the games apart.
        // The game must already be in ExpectedWhisks: for an unknown name IndexOf gives -1 and
        // thus a level below the first.
        Fields SaveOf(string game, int whisks, string key = "LastSyncedSave", object? value = null) =>
            new(device.Root.CloudSave.UserData.GetUserData())
            {
                [DBKeys.Level] = Household.LevelOfFirstGame + home.ExpectedWhisks.Keys.ToList().IndexOf(game),
                [DBKeys.FlyingWhiskStorageKey] = whisks,
                [Household.NameKey] = game,
                [key] = value ?? "",
            };

        static string Text(Fields fields) => fields.ToJson().GetRawText();
    }

    [Fact]
    public void A_game_synced_by_two_devices_before_games_had_ids_stays_one_game()
    {
        Household.Device first = home.Add("A"), second = home.Add(game: "");
        first.SignIn();
        second.SignIn();
        home.Devices.ForEach(device => device.ComeHome());
        var path = DocumentPaths.GetSavaUserDataDetails(FirstAccount);
        var copy = home.Cloud.Staff.Read(path)!;
        // Takes the game's id out of the cloud's save, and the loop below takes it out of each
        // device's last synced save, so nothing says that they are one game.
        home.Cloud.Staff.Set(path, new(copy.ToFields()) { ["SavedBy"] = WithoutId(copy["SavedBy"]) });
        foreach (var device in home.Devices)
        {
            var synced = JsonElement.Parse(device.Root.SPrefs.GetString("LastSyncedSave"));
            device.Root.SPrefs.SetString("LastSyncedSave", WithoutId(synced).ToJson().GetRawText());
            // Each device has 5 unsent whisks. All 10 must end up in A, rather than the second
            // device's save becoming another game.
            device.Earn(5);
        }

        home.ExpectAll("A");

        static Fields WithoutId(JsonElement entry) => new(FieldsIn(entry).Where(field => field.Key != "game"));
    }

    [Fact]
    public void A_game_signed_in_but_never_sent_by_an_earlier_version_stays_apart_from_the_accounts_game()
    {
        Household.Device first = home.Add("A"), second = home.Add("B");
        first.SignIn();
        var from = first.Root.SPrefs;
        var to = second.Root.SPrefs;
        // An earlier version has signed in on the second device, but sent nothing.
        second.Driven.Await(second.Root.Cloud.SignIn());
        foreach (var key in (string[])[DBKeys.UserUniqueIDForDataSave, SaveUserDataScript.OwnerKey]) to.SetString(key, from.GetString(key));
        to.SetInt(TeamChatModuleCommonStringKeys.IsLoggedIn, 1);
        // Without a last synced save, only the copied account marks remain. They must not make the
        // device take A and B for one game.
        to.DeleteKey("LastSyncedSave");

        home.ExpectAll("A", "B");
    }

    [Fact]
    public void With_an_older_server_that_stores_one_game_per_account_no_game_is_lost_and_deletion_works()
    {
        Household.Device first = home.Add("A"), second = home.Add("B");
        const string GamesLeft = "SaveUserDataRoot/SaveData/GamesLeft";
        // Makes the collection for further games unknown on both devices, as with a server that
        // never had it.
        first.Cable.UnknownCollection = GamesLeft;
        second.Cable.UnknownCollection = GamesLeft;
        first.SignIn();
        second.SignIn();
        Assert.Equal(("B", true), (second.Game, second.IsSignedIn));
        second.SwitchGames();
        // A was replaced in the cloud's only place by B, yet it must still be within reach of the
        // switch.
        Assert.Equal("A", second.Game);
        second.Delete();
        Assert.Equal(("", false), (second.Game, second.IsSignedIn));
    }

    /// <summary>In earlier versions, all folders of shared documents had the same name.</summary>
    [Fact]
    public void Unsent_progress_survives_when_the_folder_gets_a_name_of_its_own()
    {
        var first = home.Add("A");
        first.SignIn();
        var second = home.Add("");
        second.SignIn();
        // The 100 whisks stay unsent, while the first device changes the cloud's save. After the
        // renaming, the second device has to join both.
        second.Earn(100);
        first.Earn(10);
        first.Root.SPrefs.SetInt(DBKeys.Level, Household.LevelOfFirstGame + 1);
        first.Sync();

        Rename("folder");
        home.ExpectAll("A");
    }

    /// <summary>A folder on a drive that doesn't answer in time is known by its path until the next start.</summary>
    [Fact]
    public void Progress_counts_once_when_a_folder_has_another_name_for_a_while()
    {
        var first = home.Add("A");
        first.SignIn();
        home.Add("").SignIn();
        // The last round returns to the first name. The three rounds earn 300 whisks, which must
        // neither get lost nor count again when the old name is back.
        foreach (var name in (string[])["folder", "path", "folder"])
        {
            Rename(name);
            first.SignIn();
            first.Earn(100);
        }
        home.ExpectAll("A");
    }

    public void Dispose() => home.Dispose();

    private void Rename(string folder)
    {
        foreach (var device in home.Devices)
        {
            // Keeps the first name over several renamings, since later calls find it already set.
            device.Cable.SharedName ??= device.Cable.Name;
            device.Cable.Name = folder;
            // A game that quits would send its progress.
            device.Driven.Kill();
            // Under the new name the device counts as signed out, so the tests that follow go
            // through a sign-in.
            Assert.False(device.IsSignedIn);
        }
    }

    /// <summary>
    /// The empty path and version 0 are placeholders: the document serves only to turn JSON into
    /// fields that can be changed.
    /// </summary>
    private static Fields FieldsIn(JsonElement json) => new Document(Path: "", Version: 0, json).ToFields();

    /// <summary>
    /// Two devices of one account. The account has switched to the second device's game B, which the first device doesn't know yet.
    /// </summary>
    private (Household.Device First, Household.Device Second) TwoDevices()
    {
        Household.Device first = home.Add("A"), second = home.Add("B");
        first.SignIn();
        // Must come second: this sign-in goes on with B and makes it the account's game. The first
        // device doesn't sync afterwards, so it still plays A.
        second.SignIn();
        return (first, second);
    }
}
