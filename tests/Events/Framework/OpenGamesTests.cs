/*
 * Random play on two simulated devices checks that a won game pays its prize once and costs its
 * fee once, despite syncs and clock changes. The main test draws a device and an act from seeded
 * dice and moves a clock that both devices share. Do then restarts the device at that time, acts
 * through PlayOn, Settle or a save join, and notes wins before and after. At the end, both devices
 * must hold exactly the coins that the noted wins and fees predict. A second test checks that a
 * malformed stored game is removed at the next start.
 */
using System.Text.RegularExpressions;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.EventsPage;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Platform.Chance;
using Dornapel.Tests.Events.Competitive;

namespace Dornapel.Tests.Events.Framework;

/// <summary>
/// One player plays the games of an event, such as races, on two devices. The devices sync now and then, and their clocks are sometimes
/// wrong.
/// </summary>
public sealed class OpenGamesTests
{
    /// <summary>
    /// The figures below make each win worth this amount, so the expected coins are the number of
    /// wins times the prize, less the fees.
    /// </summary>
    private const int Prize = 100_000;

    // The events run every day, and every win pays the same.
    private static readonly Dictionary<string, string> Figures = new()
    {
        ["event-calendar.json"] = Changed("event-calendar.json", """
            "Weekly", "startDay": "\w+", "endDay": "\w+"
            """, """
            "MoreThanOneDay", "dateIntervalList": [ [1, 3], [4, 6], [7, 9], [10, 12],
              [13, 15], [16, 18], [19, 21], [22, 24], [25, 27], [28, 31] ]
            """),
        ["chef-battle.json"] = Changed("chef-battle.json", "\"eventRewardsList\": {.*}", $$"""
            "eventRewardsList": { "Coin": {{Prize}} }
            """),
        ["chef-race.json"] = $$"""{ "carRaceRankDataList": [ { "Coin": {{Prize}} } ] }""",
        ["frozen-quest.json"] = $$"""
            { "totalLevelStreakToCompleteForWin": 4, "totalNumberOfPlayersThatCanJoin": 1, "playersToAdd": [0, 0],
              "totalRewardCoins": {{Prize}}, "levelPlayersLeftCurves": [ [1, 1] ],
              "eventTotalRunTimeInMinutes": 1440, "eventBreakInMinutes": 30 }
            """,
        ["secret-box.json"] = """
            { "entryPrice": [10, 20], "continuePrice": [10], "grandPrizeAmount": 1, "myRewardData": [
              { "rewardGroup": [ ONE, ONE, ONE, ONE ] }, { "rewardGroup": [ ONE, ONE, ONE, ONE ] } ] }
            """.Replace("ONE", $$"""{ "selectRewardType": "Coin", "minAmount": {{Prize}}, "maxAmount": {{Prize}} }"""),
    };

    // The more often an act stands here, the likelier it is.
    private static readonly Act[] Acts =
        [Act.Play, Act.Play, Act.Play, Act.Play, Act.Play, Act.Settle, Act.Settle, Act.Sync, Act.Sync];

    /// <summary>
    /// Four events with the seeds 1 to 7 give 28 cases.
    /// </summary>
    public static IEnumerable<TheoryDataRow<string, ulong>> Cases =>
        from name in (string[])[EventKeys.ChefBattle, EventKeys.ChefRace, EventKeys.FrozenQuest, EventKeys.SecretBox]
        from seed in Enumerable.Range(1, 7)
        select new TheoryDataRow<string, ulong>(name, (ulong)seed);

    [Theory]
    [MemberData(nameof(Cases))]
    public void Each_game_won_on_either_device_is_paid_once_and_costs_its_fee_once(string name, ulong seed)
    {
        // Chooses the devices, acts, times and scores, so a failing case can be repeated from its
        // name and seed.
        var dice = new Dice(seed);
        using DrivenGame first = NewGame(1), second = NewGame(2);
        DrivenGame[] devices = [first.Drive("home"), second.Drive("home")];
        // Pays for entry fees. The grant comes before coinsBefore is read, so it doesn't count as
        // earned, and before the save is copied, so the second device has it too.
        first.Game.MyDB.Grant(RewardTypes.Coin, Prize);
        var history = new List<string>();
        // One clock serves both devices. Do moves a device to this time before it acts.
        var now = first.Now;
        var coinsBefore = Coins(first);

        // Both devices start from the same save.
        var cloudSave = first.Game.CloudSave.UserData.GetUserData();
        // Loops over the rows instead of the save's entries, so that rows missing from the save
        // are overwritten too, with a default value.
        foreach (var row in second.Game.CloudSave.UserData.Rows) row.Put(second.Game.SPrefs, cloudSave.GetValueOrDefault(row.Key));
        // The save each device had after its last sync is the common base for its next join.
        // Without it, a change couldn't be told from an old value.
        var lastSynced = devices.ToDictionary(device => device, _ => cloudSave);

        // The games that were won, and the fee of each game that cost one.
        var won = new HashSet<long>();
        // Keyed by the game's id, so a fee noted for the same game again replaces the entry and
        // isn't added to it.
        var fees = new Dictionary<long, int>();

        for (var i = 0; i < 50; i++)
        {
            // Mostly minutes pass, sometimes hours or days. Now and then, the clock is set back.
            var maxSeconds = dice.Pick([300, 300, 300, 20_000, 400_000]);
            // The added second makes sure that time moves on even if the dice give 0.
            now += TimeSpan.FromSeconds(1 + dice.Next(maxSeconds));
            if (dice.Next(15) == 0) now -= TimeSpan.FromDays(dice.Next(8));
            Do(dice.Pick(devices), dice.Pick(Acts));
        }

        // In the end, both devices settle everything and learn of each other's games.
        for (var round = 0; round < 8; round++)
            foreach (var device in devices)
            {
                // Each turn adds two days, so the 8 rounds of two devices cover 32 days, enough
                // for games that are still open to run out.
                now += TimeSpan.FromDays(2);
                // The first sync brings in the other device's games, Settle claims and closes what
                // is there, and the second sync passes the result on.
                foreach (var act in (Act[])[Act.Sync, Act.Settle, Act.Sync]) Do(device, act);
            }

        // Three wins with fees of 10 and 20 coins give 3 * 100,000 - 30 = 299,970.
        var earned = won.Count * Prize - fees.Values.Sum();
        Assert.True((Coins(first) - coinsBefore, Coins(second) - coinsBefore) == (earned, earned),
            $"{earned} coins were earned, {Coins(first) - coinsBefore} and {Coins(second) - coinsBefore} are there:\n"
            + string.Join('\n', history));

        DrivenGame NewGame(ulong device)
        {
            // The device number is 1 or 2, so seed 1 gives the games 3 and 4, and seed 2 gives 5
            // and 6. No two games of an event's cases share a seed.
            var game = new DrivenGame
            {
                Level = 60,
                Seed = seed * 2 + device,
                // The event itself, and what every event needs.
                Features = () => Dornapel.Game.Features.All().Where(feature => feature switch
                {
                    ChefBattleFeature => name == EventKeys.ChefBattle,
                    ChefRaceFeature => name == EventKeys.ChefRace,
                    FrozenQuestFeature => name == EventKeys.FrozenQuest,
                    SecretBoxFeature => name == EventKeys.SecretBox,
                    _ => feature.GetType().Name
                        is "LevelRoadFeature" or "SocialDataFeature" or "TeamsFeature" or "EventsFeature" or "EventsPageFeature",
                }),
            };
            // Must happen before the first Drive, so that the game starts with these figures.
            foreach (var (file, text) in Figures) game.Data[file] = text;
            return game;
        }

        // Performs one act on one device at the current time. It restarts the device first, so the
        // events must recover their games from what is stored.
        void Do(DrivenGame device, Act act)
        {
            // Restarts the game at the new time.
            device.Quit(now - device.Now).Events.CheckForTodayEvents();
            // A duel can be won while the game is closed.
            NoteWin(device);

            // Read after the restart, so that a fall in coins can only come from the act itself.
            var coins = Coins(device);
            switch (act)
            {
                case Act.Play:
                    PlayOn(Rules(device), dice);
                    // A fee shows as a fall in coins. The id is read after the play, because the
                    // game that cost the fee exists only then.
                    if (Coins(device) < coins) fees[Id(device)] = coins - Coins(device);
                    break;
                case Act.Settle:
                    Settle(Rules(device));
                    break;
                case Act.Sync:
                    var save = device.Game.CloudSave.UserData;
                    // Joins the device's save and the cloud's, with the last synced save as their
                    // base. The result becomes the new cloud save and this device's next base.
                    cloudSave = SaveJoin.Join(save.Rows, lastSynced[device], save.GetUserData(), cloudSave);
                    lastSynced[device] = cloudSave;
                    foreach (var row in save.Rows) row.Put(device.Game.SPrefs, cloudSave.GetValueOrDefault(row.Key));
                    // Restarts again, so that the events load the joined rows and don't go on with
                    // games they hold in memory.
                    device.Quit().Events.CheckForTodayEvents();
                    break;
            }

            // Catches wins made by a play or brought by a sync. The call before the act catches
            // those that Settle is about to claim.
            NoteWin(device);
            history.Add($"{(device == first ? "first" : "second")} {act} at {now:s}: "
                + $"game {Id(device)}, {Coins(device) - coinsBefore} coins, won {string.Join(' ', won)}");
        }

        void NoteWin(DrivenGame device)
        {
            // The secret boxes of this test contain no bombs, so every game that has begun is won.
            var isWon = Rules(device) is Vexo_SecretBoxController ? Id(device) > 0 : Rules(device).PendingRewards.Count > 0;
            // The set ignores repeats, so a win seen on both devices, or seen several times before
            // it is claimed, counts once.
            if (isWon) won.Add(Id(device));
        }

        Vexo_IBasicEvent Rules(DrivenGame device) => device.Events.AllMyEventsGameObject.First(rules => rules.EventName == name);

        // The start date or random seed names a game, and is synced with it, so both devices give
        // the same id. It is 0 when there is no game, which NoteWin relies on for secret boxes.
        long Id(DrivenGame device) => Rules(device) switch
        {
            Vexo_ChefBattleEvent => device.Events.Store.Read<LightningClashUsersClass>(DBKeys.LightningClashDataKey)?.StartDate,
            Contest race => race.Table?.StartDate,
            FrozenQuestEvent quest => quest.FrozenQuestPlayerPrefs?.randomSeed,
            _ => ((Vexo_SecretBoxController)Rules(device)).Current?.StartDate,
        } ?? 0;
    }

    [Theory]
    [InlineData(EventKeys.ChefBattle, "OpenDuels")]
    [InlineData(EventKeys.ChefRace, "WonRaces")]
    public void An_invalid_stored_game_is_deleted(string name, string key)
    {
        // The stored text holds an entry "5" whose game is an empty object. The restart makes the
        // event read it, and the whole key must then be gone.
        using var game = Rivals.Driven(name).Drive("home");
        const string gameWithoutData = """{"5":"{}"}""";
        game.Game.SPrefs.SetString(key, gameWithoutData);
        game.Kill().Drive("home");
        Assert.False(game.Game.SPrefs.HasKey(key));
    }

    /// <summary>
    /// A pattern that doesn't match leaves the text unchanged without an error, so a change to the
    /// figures' layout can silently undo the replacement. A $ in the new text would be read as a
    /// group reference.
    /// </summary>
    private static string Changed(string file, string part, string with) => Regex.Replace(TestFigures.Read(file)!, part, with);

    private static int Coins(DrivenGame game) => game.Game.MyDB.GetRewardData(RewardTypes.Coin);

    /// <summary>Starts a game of the event, or continues the one that is open.</summary>
    private static void PlayOn(Vexo_IBasicEvent rules, Dice dice)
    {
        if (rules is Vexo_ChefBattleEvent { Controller: var duel })
        {
            // Opens a duel if there is none. A duel that is over but not yet claimed is left for
            // Settle.
            if (duel.Duel is null) duel.ActivateLightningClash();
            else if (duel.eventState == EventState.Running) duel.IncreaseScore(1 + dice.Next(3));
        }
        else if (rules is Contest race)
        {
            if (race.Table is null) race.ActivateEvent();
            else race.AddScore(4 + dice.Next(12));
        }
        else if (rules is FrozenQuestEvent quest)
        {
            // Most calls add one or two of the four wins needed. Losing is the rarer case, so
            // matches end both ways.
            if (quest.CanCreateNewMatchmaking) quest.OnCheckForNewMatchMakingData();
            else if (dice.Next(6) > 0) quest.AddWins(1 + dice.Next(2));
            else quest.Lose();
        }
        else if (rules is Vexo_SecretBoxController { Current: null } box && box.OnPlayButtonClicked())
        {
            // Reached only if no box game is open and the play button's call succeeded. Which gift
            // is opened doesn't matter, since all of them pay the same.
            box.Begin();
            box.ClickedOnGift(0);
        }
    }

    /// <summary>Claims what is won, and closes the game.</summary>
    private static void Settle(Vexo_IBasicEvent rules)
    {
        if (rules is Vexo_ChefBattleEvent duel && duel.HasClaimAvailable) duel.OnRewardCollect();
        else if (rules is Contest { Table: { } table } race)
        {
            // The table is caught by the pattern before the rewards are collected, so the clearing
            // step gets the race that was just settled, even if race.Table has changed.
            race.CollectEventRewards();
            race.CheckForClearData(table);
        }
        else if (rules is FrozenQuestEvent quest)
        {
            // Collects before the check for the end, so that a won match is paid before it is
            // closed.
            quest.CollectEventRewards();
            quest.OnCheckForEventFinished();
        }
        else if (rules is Vexo_SecretBoxController box) box.CollectAndQuit();
    }

    private enum Act { Play, Settle, Sync }
}
