/*
 * Builds the cloud command, whose subcommands read or change the documents that players share.
 * Each subcommand is a name and a Work function, and all of them end in Make, which sets the
 * action: check the tester option, open a game without a player's data, check access, run the work
 * while the clocks advance, and print its text. A Work that fails returns null, and Make then
 * looks for the reason by checking access again and searching the call for unknown ids. That
 * search finds the ids through the static arguments and options, which the subcommands share.
 */
using System.CommandLine;
using System.Diagnostics;
using System.Text;
using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.DevTools;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Logging;
using Dornapel.Platform.Online;
using Dornapel.Platform.Outside;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Lets staff read and correct the shared documents. It touches no player's folder, so games may be running.</summary>
internal static class CloudCommand
{
    /// <summary>
    /// Stands where a player's id would, but names no player, so FindUnknownId doesn't look for its
    /// documents.
    /// </summary>
    private const string Everybody = Vexo_InboxMessage.patchNoteIdDesktopKey;

    /// <summary>
    /// One object serves many subcommands. FindUnknownId asks each call for it, and gets null if
    /// that subcommand doesn't take it, so a subcommand with its own PLAYER argument would escape
    /// the search.
    /// </summary>
    private static readonly Argument<string> player = new("PLAYER") { Description = "The player's id." };
    private static readonly Argument<string> team = new("TEAM") { Description = "The team's id." };
    private static readonly Argument<long> message = new("MESSAGE") { Description = "The message's id." };
    private static readonly Option<string[]> to = new("--to")
    {
        Description = "The players' ids. Without them, a new message is a note to all players, which can't have gifts.",
        AllowMultipleArgumentsPerToken = true,
    };
    private static readonly Option<long?> id = new("--id")
    {
        Description = "Correct the message with this id. Parts that you don't name stay the same. Nobody can claim its gifts twice.",
    };

    /// <summary>Returns the text to print, or null after a failure, whose reason <see cref="Make"/> prints.</summary>
    private delegate Task<string?> Work(SocialData social, ParseResult call);

    /// <summary>
    /// Each entry ends with the symbols that its work reads. A symbol that is read but not listed
    /// isn't part of that subcommand, so the user could not give it.
    /// </summary>
    public static Command Create()
    {
        var many = new Option<bool>("--many") { Description = "2,000 players in 400 teams." };
        var max = new Option<int>("--most")
        {
            Description = $"The number of players, at most {Query.MaxLimit}.",
            DefaultValueFactory = _ => 100,
        }.AtLeast(1);
        var jsonFilePath = new Option<string?>("--out") { Description = "Write the figures to this file instead.", HelpName = "FILE" };
        var few = new Option<bool>("--few") { Description = "Only ten players and their team." };
        var platform = new Argument<string>("PLATFORM") { Description = "The account's platform, as in bindings: GOOGLE or APPLE." };
        var key = new Argument<string>("KEY") { Description = "The key of a local account, as in a player's account.key." };
        return new("cloud", "For staff: the documents of --server (key in DORNAPEL_STAFF_KEY), of --cloud, or of this device.")
        {
            Changing("fill", "Create test players and teams, enough for every list.", (social, call) =>
                Fill(social, call.GetValue(few), call.GetValue(many)), few, many),
            Reading("stats", "Print figures of the latest players' saves, as JSON.", (social, call) =>
                Stats(social, call.GetValue(max), call.GetValue(jsonFilePath)), max, jsonFilePath),
            Reading("save", "Print a player's save.", (social, call) =>
                Show(social, DocumentPaths.GetSavaUserDataDetails(call.GetRequiredValue(player))), player),
            Reading("usage", "Print a player's usage record.", FetchAnylyticData, player),
            Reading("bindings", "Print the accounts and the device of a player.", (social, call) =>
                Show(social, DocumentPaths.GetBindings(call.GetRequiredValue(player))), player),
            Changing("bind", "Sign in a test account, and print its id.", (social, call) => Bind(social, call.GetRequiredValue(key)), key),
            Changing("part", "Remove one of a player's accounts. The player keeps id and save, and the account gets a new id.",
                async (social, call) => Done(await RemoveAccount(social, call.GetRequiredValue(player), call.GetRequiredValue(platform))),
                player, platform),
            Deleting("unbind", "Delete a player's bindings. Their accounts get a new id at the next sign-in.", DocumentPaths.GetBindings),
            Changing("unbind-all", "Delete the bindings of ALL players. Every account gets a new id.", async (social, _) =>
                Done(await social.Game.Cloud.Walk(DocumentPaths.UniqueIDPlatformRoot, async each =>
                    await social.Game.Cloud.Delete(each.Path) == CloudStatus.Done))),
            Changing("delete-save", "Delete a player's save in the cloud, and the other saves of the account.",
                async (social, call) => Done(await DeleteSave(social.Game.Cloud, call.GetRequiredValue(player))), player),
            Changing("delete-record", "Delete what others see of a player: the record, and the places in team and star group.",
                async (social, call) => Done(await DeleteRecord(social, call.GetRequiredValue(player))), player),
            OnMember("lead", "Make a player the leader of a team.", admin => admin.ChangeTeamLeader_OnlyAdmin),
            OnMember("add", "Put a player who has no team into one.", admin => admin.AddUserInTeam_OnlyAdmin),
            OnMember("remove", "Take a player out of their team.", admin => admin.RemoveUserFromTeam_OnlyAdmin),
            Sending(),
            Reading("messages", $"Print the messages to a player. The id {Everybody} stands for all players.", (social, call) =>
                Messages(social, call), player),
            Changing("unsend", "Delete a message.", async (social, call) =>
                Done(await InboxOf(social).DeleteMessage($"{call.GetRequiredValue(message)}")), message),
            Changing("tidy", "Delete broken teams.", async (social, _) =>
                Deleted(await new TeamChatAdmin(social).DeleteNulliDTeams())),
            Changing("delete-teams", "Delete ALL teams and their chats.", async (social, _) =>
                Deleted(await new TeamChatAdmin(social).DeleteAllTeams())),
        };

        // Any status but Done becomes null, so Make explains the failure.
        Command Deleting(string name, string description, Func<string, string> pathOf) =>
            Changing(name, description, async (social, call) =>
                Done(await social.Game.Cloud.DeleteExisting(pathOf(call.GetRequiredValue(player))) == CloudStatus.Done), player);

        // Takes a function from an admin to one of its methods, because the table is built before
        // there are any documents to work on. The admin is made anew in each call. The changed
        // method gets the team first, then the player.
        Command OnMember(string name, string description, Func<TeamChatAdmin, Func<string, string, Task<bool>>> change) =>
            Changing(name, description, async (social, call) =>
            {
                var changeMember = change(new(social));
                return Done(await changeMember(call.GetRequiredValue(team), call.GetRequiredValue(player)));
            }, team, player);
    }

    private static Command Sending()
    {
        var text = new Argument<string>("TEXT") { Description = @"With \n for a new line, and <b> or <color=#rrggbb> to stress words." };
        var gifts = new Option<string[]>("--gift") { Description = "The gifts that each player may claim, as in Coin=200 TapBreaker=1." };
        var version = new Option<string>("--about")
        {
            Description = "The version of the game that the message is about. With --to, a message without gifts gets an Update button.",
        };
        gifts.AllowMultipleArgumentsPerToken = true;
        // Runs while the command line is parsed, so the action can rely on GiftOf giving a value
        // for every gift.
        gifts.Validators.Add(given =>
        {
            foreach (var gift in given.Tokens.Where(gift => GiftOf(gift.Value) is null))
                given.AddError($"{gift} isn't a gift, or is more than a message may pay. Write it as in Coin=200.");
        });
        return Changing("send", "Put a message into players' inboxes, and print its id.", async (social, call) =>
        {
            // The sentence is dropped here, because Make runs the same search after a null and
            // prints what it finds. Stopping early keeps a message from being sent to a player who
            // doesn't exist.
            if (await FindUnknownId(social.Game.Cloud, call) is not null) return null;
            Vexo_InboxMessage? old = null;
            if (call.GetValue(id) is { } known)
            {
                var stored = await social.Game.Cloud.Read(DocumentPaths.GetInboxDocument($"{known}"));
                if (stored.Value is not { } found) return null;
                old = Vexo_InboxMessage.From(found);
            }
            // A new message starts with all players as its receivers and with no text. A
            // correction starts from the stored message, so whatever isn't replaced below stays.
            var message = old ?? new(social.Game.Calendar.Now.Ticks, "", [Everybody]);
            // The pattern [_, ..] needs at least one element. Without --to or --gift the array is
            // empty or null, and the receivers or gifts of the starting message remain. The text
            // is a required argument, so it is replaced even in a correction.
            message = message with
            {
                messageText = call.GetRequiredValue(text),
                sendTo = call.GetValue(to) is [_, ..] players ? players : message.sendTo,
                messageRewardData = call.GetValue(gifts) is [_, ..] some
                    ? [.. some.Select(gift => GiftOf(gift)!.Value)] : message.messageRewardData,
            };
            // A correction keeps the version, unless the message turns from a note to all players into one for some, or back.
            var keepsVersion = old?.IsPatchNote == message.IsPatchNote;
            // For a new message, old is null, and null equals neither true nor false, so
            // keepsVersion is false and old! is never reached with null. A new note to all players
            // thus gets the game's version, and a new message to some players gets an empty one.
            // --about overrides each of these.
            var usualVersion = keepsVersion ? old!.version
                : message.IsPatchNote ? GameUtilities.Version
                : "";
            message = message with { version = call.GetValue(version) ?? usualVersion };

            // Checks the merged message, not the options, so it also refuses a correction that
            // adds gifts to a stored note.
            if (message is { IsPatchNote: true, messageRewardData.Count: > 0 })
                throw new StorageException("A note to all players can't have gifts. Name the players with --to.");
            if (!message.IsShownWhole)
            {
                throw new StorageException($"An inbox would not show all of this: {Vexo_InboxMessage.MaxTextLength} letters at most, "
                    + "and no tags but <b> and <color=#rrggbb>.");
            }
            return await InboxOf(social).SendInboxMessageTo(message) ? message.Id : null;
        }, text, to, gifts, version, id);
    }

    /// <summary>
    /// Reads a gift such as Coin=200, in any case of letters, or returns null. Coin has no second
    /// part and Coin=2=0 has three, so both are refused.
    /// </summary>
    private static InboxRewardDataType? GiftOf(string text)
    {
        if (text.Split('=') is not [var name, var number]) return null;
        // TryParse also fails on a number too large for an int, such as 3000000000, so an overflow
        // is refused like any other bad text.
        if (!Enum.TryParse<RewardTypes>(name, ignoreCase: true, out var kind) || !int.TryParse(number, out var amount)) return null;
        // The amount may be from 1 up to and including the limit for its kind.
        return amount > 0 && amount <= Vexo_InboxMessage.MaxOf(kind) ? new(kind, amount) : null;
    }

    private static Vexo_InboxHandler InboxOf(SocialData social) => new(social.Game, life: new());

    /// <summary>
    /// Null means that the messages could not be read. An empty list may also come from a mistyped
    /// id, so it counts as an answer only if the player is known; otherwise null lets Make name the
    /// unknown id.
    /// </summary>
    private static async Task<string?> Messages(SocialData social, ParseResult call) =>
        await InboxOf(social).MessagesTo(call.GetRequiredValue(player)) switch
        {
            null => null,
            [] => await FindUnknownId(social.Game.Cloud, call) is null ? "There are none." : null,
            var all => string.Join('\n',
                all.Select(one => $"{one.Id}\t{one.messageText}\t{one.Rewards}\tclaimed by {one.claimedBy.Count}")),
        };

    /// <summary>
    /// If both --few and --many are given, --few wins.
    /// </summary>
    private static async Task<string?> Fill(SocialData social, bool isFew, bool isCrowd)
    {
        var people = isFew ? new TestPeople(social).TestUsersGenerator() : new TestPeople(social).Generate(isCrowd);
        Game.Events.Team.TestProgress.Give(people, social.Game);
        // The last team is written last. If it is there, an earlier run has written everything.
        var last = await social.Game.Cloud.Read(DocumentPaths.GetLBTeamData(people.AllTeamList[^1].TeamID));
        if (last.IsThere) return "Already Generated!";
        // The last team is neither there nor missing, so the read itself failed. Nothing is
        // written then, because an earlier run may have filled the documents already.
        if (!last.IsMissing) return null;
        return await people.LoadUsersAndTeamsOnServer()
            ? $"Players: {people.AllUserList.Count}, teams: {people.AllTeamList.Count}." : null;
    }

    private static async Task<string?> Stats(SocialData social, int max, string? file)
    {
        if (social.Game.Figures.Read<Vexo_VerirEduzData>() is not { } pass) return null;
        var reader = new GetBoosterData(social.Game.Cloud, pass);
        var figures = await reader.GetAllUserBoosterData(max);
        // Goes to standard error, so that standard output holds nothing but the JSON.
        if (reader.Unreadable.Count > 0)
            Console.Error.WriteLine($"Left out, because their saves can't be read: {string.Join(", ", reader.Unreadable)}.");
        // Covers two cases: figures that could not be had, where null reports the failure, and a
        // call without --out, where the figures themselves are the text to print.
        if (figures is null || file is null) return figures;
        // The file is no asset, but is replaced in the same safe way.
        new AssetFiles(root: "").Replace(file, Encoding.UTF8.GetBytes(figures + "\n"));
        return $"The figures are in {file}.";
    }

    /// <summary>
    /// Tells apart two reasons for an empty result. A known player without a usage record gets an
    /// exception with its own sentence, while an unknown player gives null, and Make then names the
    /// id.
    /// </summary>
    private static async Task<string?> FetchAnylyticData(SocialData social, ParseResult call)
    {
        var userID = call.GetRequiredValue(player);
        var usage = await Show(social, DocumentPaths.GetSavaUserDataDetails(userID), DBKeys.GlobalAnalyticsDataKey);
        if (!string.IsNullOrEmpty(usage)) return usage;
        var isKnownPlayer = await FindUnknownId(social.Game.Cloud, call) is null;
        if (isKnownPlayer) throw new StorageException($"User ID {userID} does not have data");
        return null;
    }

    /// <summary>
    /// Returns the whole body of the document, or only the text of one field if a field is named. A
    /// document that can't be read gives null, just like a missing one.
    /// </summary>
    private static async Task<string?> Show(SocialData social, string path, string? field = null)
    {
        var found = await social.Game.Cloud.Read(path);
        if (!found.IsThere) return null;
        return field is null ? found.Value.Body.ToString() : found.Value.Text(field);
    }

    /// <summary>
    /// Signs in through a second connection to the same host, which carries the given key as its
    /// account, so the staff's own connection is left alone. The host can't be null, because
    /// ForStaff fills it in. The connection shares the game's clocks, which Make advances while
    /// this waits.
    /// </summary>
    private static async Task<string?> Bind(SocialData social, string key)
    {
        var game = social.Game;
        using var cloud = new Cloud(game.Options.CloudHost!, game.Clocks, game.Log, new(accountKey: key));
        return (await cloud.SignIn()).Value?.PlayerId;
    }

    private static async Task<bool> DeleteRecord(SocialData social, string player)
    {
        // Must come before DeleteUser: the place in the star group is found through the user's
        // record, which is deleted afterwards. A player with an empty StarLeagueID has no such
        // place to give up.
        if ((await social.UserManager.FetchUser(player)).Value is { StarLeagueID: not "" } user)
            await new StarTournamentUsersManager(social).RemoveStarTournamentUser(user);
        return await new TeamChatAdmin(social).DeleteUser(player);
    }

    /// <summary>
    /// The player's own save goes last, and only after the other saves are done. If the first step
    /// fails, that save is still there and the command can be run again.
    /// </summary>
    private static async Task<bool> DeleteSave(Cloud cloud, string player) =>
        await cloud.Delete(DocumentPaths.GetOtherSaves(player)) == CloudStatus.Done
        && await cloud.DeleteExisting(DocumentPaths.GetSavaUserDataDetails(player)) == CloudStatus.Done;

    /// <summary>Returns why the documents are out of reach, or null. Unchecked, a wrong key would look like missing documents.</summary>
    private static async Task<string?> CheckAccess(Cloud cloud) => (await cloud.Read(DocumentPaths.GetBindings("any"))).Status switch
    {
        CloudStatus.Done or CloudStatus.Missing => null,
        CloudStatus.Refused => "The server doesn't accept the key in DORNAPEL_STAFF_KEY. It must be the staffKey of its server.json.",
        _ => "The documents can't be reached. --log says more.",
    };

    /// <summary>Returns a sentence about the first id in the call that doesn't exist.</summary>
    private static async Task<string?> FindUnknownId(Cloud cloud, ParseResult call)
    {
        // Collects the ids from PLAYER and --to. A subcommand without PLAYER adds a null, which
        // OfType drops below.
        string?[] players = [call.GetResult(player)?.GetValueOrDefault<string>(), .. call.GetValue(to) ?? []];
        foreach (var playerId in players.OfType<string>().Where(playerId => playerId != Everybody))
        {
            // One document of the three is enough. A player whose bindings were deleted by unbind,
            // for instance, can still be known by the save, and other commands must go on
            // accepting the id.
            var isKnown = await DoesAnyExist(
                DocumentPaths.GetBindings(playerId), DocumentPaths.GetSavaUserDataDetails(playerId), DocumentPaths.GetLBUserData(playerId));
            if (!isKnown) return $"There is no player {playerId}.";
        }
        // Players are checked before the team, and the message comes last, so a call with several
        // wrong ids reports only the first in this order.
        if (call.GetResult(team)?.GetValueOrDefault<string>() is { } group && !await DoesAnyExist(DocumentPaths.GetLBTeamData(group)))
            return $"There is no team {group}.";
        // The id comes from MESSAGE in unsend, or from --id in send. It is null if the call has
        // neither, and then there is nothing to look for.
        var messageId = call.GetResult(message)?.GetValueOrDefault<long>() ?? call.GetValue(id);
        if (messageId is not null && !await DoesAnyExist(DocumentPaths.GetInboxDocument($"{messageId}")))
            return $"There is no message {messageId}.";
        return null;

        // Stops at the first document found. A read that fails counts as not there, so the answer
        // means something only while the documents can be reached.
        async Task<bool> DoesAnyExist(params string[] paths)
        {
            foreach (var path in paths)
                if ((await cloud.Read(path)).IsThere) return true;
            return false;
        }
    }

    private static async Task<bool> RemoveAccount(SocialData social, string player, string platform)
    {
        // Both flags are set inside the change and read after it. They are assigned afresh, not
        // added up, so they hold the state of the latest run of that function.
        var hasAccount = false;
        var isOnlyAccount = false;
        var status = await social.Game.Cloud.Change(async change =>
        {
            var bindings = await change.Read(DocumentPaths.GetBindings(player));
            hasAccount = bindings?.Texts(platform).Any() == true;
            // With one text under GOOGLE and an empty list under APPLE, GOOGLE is the only account
            // and stays. With a text under APPLE too, GOOGLE may go.
            isOnlyAccount = hasAccount && !bindings!.Keys.Any(other => other != platform && bindings.Texts(other).Any());
            // The list stays, but empty. Without a list, the player could add another account of this platform, and then the removed one
            // could sign in again.
            if (hasAccount && !isOnlyAccount) change.Update(bindings!.Path, new() { [platform] = Array.Empty<string>() });
        });
        // In this case the change has updated nothing, so the exception leaves the bindings as
        // they were.
        if (isOnlyAccount)
            throw new StorageException($"{platform} is the only account of player {player}: the save would be out of reach.");
        return hasAccount && status == CloudStatus.Done;
    }

    /// <summary>
    /// Turns a yes or no into what a Work must return: a text for success, null for failure.
    /// </summary>
    private static string? Done(bool isDone) => isDone ? "Done." : null;

    /// <summary>
    /// Null is a failure, but 0 is a success: if there was nothing to delete, the text is "Deleted
    /// teams: 0."
    /// </summary>
    private static string? Deleted(int? teams) => teams is null ? null : $"Deleted teams: {teams}.";

    private static Command Reading(string name, string description, Work work, params Symbol[] inputs) =>
        Make(name, description, work, inputs, changes: false);

    /// <summary>
    /// The flag makes Make refuse the call without --tester, and the added sentence says so in the
    /// help. Work that writes must be registered here and not with Reading, or that check is
    /// skipped.
    /// </summary>
    private static Command Changing(string name, string description, Work work, params Symbol[] inputs) =>
        Make(name, $"{description} Needs --tester.", work, inputs, changes: true);

    private static Command Make(string name, string description, Work work, Symbol[] inputs, bool changes)
    {
        var command = new Command(name, description);
        foreach (var input in inputs)
        {
            // An input must be an option or an argument. Any other symbol fails at the cast, while
            // the commands are being built.
            if (input is Option option) command.Add(option);
            else command.Add((Argument)input);
        }
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            // Comes before the game is opened, so a refused call never reaches the documents.
            if (changes && !options.IsTester) return Fail("This changes documents that all players share. Add --tester.");
            var gameOptions = options.ForGame(playerData: null) with
            {
                Outside = new() { Locales = Locale.OfTheSystem() },
                Seed = options.Seed,
            };
            using var game = new GameRoot(CloudOptions.ForStaff(gameOptions));
            game.GameUtilities.DetectedCountry = GeoCountry.CountryFind(game);
            if (Await(CheckAccess(game.Cloud)) is { } refusal) return Fail(refusal);
            // The work starts only after access has been confirmed. An output of null means
            // failure, so a Work with nothing to tell must still return a text.
            if (Await(work(new(game, life: new()), call)) is not { } output)
            {
                // The order matters. If the documents can't be reached, every id looks unknown, so
                // access is checked again first; it may have been lost during the work. Only then
                // are the ids searched, and the general sentence remains for calls whose ids all
                // exist.
                return Fail(Await(CheckAccess(game.Cloud)) ?? Await(FindUnknownId(game.Cloud, call))
                    ?? "This can't be done. Something is missing, or isn't in the right state. --log says more.");
            }
            Console.WriteLine(output);
            return 0;

            // Some of the work waits for time to pass, so the clocks have to run, as in a game.
            string? Await(Task<string?> working)
            {
                using var neverSet = new ManualResetEventSlim();
                var last = Stopwatch.GetTimestamp();
                while (!working.IsCompleted)
                {
                    // Settling may complete the task, so the loop asks again before it sleeps and
                    // doesn't wait for nothing.
                    game.Clocks.Mailbox.Settle();
                    // Nothing sets the event, so this only sleeps.
                    if (!working.IsCompleted) neverSet.Wait(millisecondsTimeout: 1);
                    var now = Stopwatch.GetTimestamp();
                    // The clocks advance by the real time since the last round, in seconds: a
                    // round of 3 milliseconds adds 0.003. Because last takes the value of now, no
                    // time is lost or counted twice.
                    game.Clocks.Advance(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
                    last = now;
                }
                // The task is complete, so this doesn't block. It rethrows the work's own
                // exception unwrapped, so a StorageException leaves the action as itself and not
                // inside an AggregateException.
                return working.GetAwaiter().GetResult();
            }
        });
        return command;
    }

    /// <summary>
    /// Returns the exit code, so that an action can print its reason and end in one statement.
    /// </summary>
    private static int Fail(string sentence)
    {
        Console.Error.WriteLine(sentence);
        return 1;
    }
}
