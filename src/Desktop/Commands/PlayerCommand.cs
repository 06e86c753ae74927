/*
 * Builds the command that prints what the player has, and lets testers grant, spend or delete
 * first. The parsers turn each KIND=AMOUNT into a KindAndAmount, in which a null kind stands for
 * the level. Requests that break a rule are refused before the data is opened. The changes then
 * run in a fixed order, deletion, grants, spends, and the sheet is read from the result.
 */
using System.CommandLine;
using System.CommandLine.Parsing;
using Dornapel.Game;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.RemoteAssets;
using Dornapel.Platform.Storage;

namespace Dornapel.Desktop;

/// <summary>Shows what the player has. Testers can also give and take.</summary>
internal static class PlayerCommand
{
    public static Command Create()
    {
        var json = new Option<bool>("--json") { Description = "Print JSON." };
        var grant = Amounts("--grant", "Give the player something, as in coins=7, or set the level, as in level=50 (testers only).");
        var spend = Amounts("--spend", "Take something from the player, as in coins=7. Gifts are given first (testers only).");
        var reset = new Option<bool>("--reset") { Description = "Delete all of the player's data on this device, and end (testers only)." };
        var command = new Command("player", "Show what the player has.") { json, grant, spend, reset };
        command.SetAction(call =>
        {
            var options = StartOptions.From(call);
            var grants = call.GetValue(grant) ?? [];
            var spends = call.GetValue(spend) ?? [];
            // This and the checks below need only the command line. They come before the data
            // folder is opened, so a refusal here changes nothing.
            if (!options.IsTester && grants.Length + spends.Length > 0) return Refuse("Only testers can give and take. Add --tester.");
            var deletesAll = call.GetValue(reset);
            if (deletesAll && !options.IsTester) return Refuse("Only testers can delete a player's data. Add --tester.");
            if (deletesAll && grants.Length + spends.Length > 0) return Refuse("Use --reset alone, then give or take.");
            if (spends.Any(one => one.Kind is null)) return Refuse("A level can't be spent. Set it with --grant level=50.");
            foreach (var (kind, _) in spends)
                if (kind!.Value.IsMinutes()) return Refuse($"{kind} runs out by itself and can't be spent.");

            using var data = new DataFolder(options.Data, options.Log);
            using var game = new GameRoot(options.ForGame(data));
            foreach (var message in data.Messages) Console.Error.WriteLine(message);
            if (deletesAll)
            {
                game.SPrefs.DeleteAll();
                // The downloaded packs are a folder beside the preferences, so DeleteAll on the
                // preferences is followed by deleting them separately.
                var packs = data.PathOf(MyAssetBundleManager.FolderName);
                if (Directory.Exists(packs)) Directory.Delete(packs, recursive: true);
            }
            // One past the last playable level is the highest that can be set, so a larger number
            // is lowered to it.
            const int levelAfterTheLast = Globalvariables.MaxPlayableLevel + 1;
            foreach (var (kind, amount) in grants)
            {
                // A level replaces the current one instead of adding to it, so of two level grants
                // the later one wins.
                if (kind is null) game.MyDB.SetLevel(Math.Min(amount, levelAfterTheLast));
                else game.MyDB.Grant(kind.Value, amount);
            }
            foreach (var (taken, amount) in spends)
            {
                var kind = taken!.Value;
                // Spends run one after another and stop at the first that the player can't afford.
                // Earlier changes aren't taken back, which the message says if more than one was
                // asked for.
                if (game.MyDB.Spend(kind, amount)) continue;
                var done = grants.Length + spends.Length > 1 ? " Any --grant was carried out, and so was any --spend before this one." : "";
                return Refuse($"The player has {game.MyDB.GetRewardData(kind)} of {kind}, not {amount}.{done}");
            }
            // This is checked after all changes and before the sheet is printed, so that amounts
            // that didn't reach the disk aren't reported as a success.
            if (!game.SPrefs.IsSaved)
                return Refuse($"The player's data in {data.Path} can't be written: is the disk full? --log says more.");
            var sheet = PlayerSheet.Of(game.MyDB, game.Timers);
            var words = deletesAll ? "The player's data is deleted. The next start will be like the first." : sheet.ToString();
            // With --json the sheet is printed even after a deletion, so a script gets the same
            // form of output.
            Console.WriteLine(call.GetValue(json) ? sheet.ToJson() : words);
            return 0;
        });
        return command;
    }

    /// <summary>
    /// One option accepts several values, and Read turns them all into one array.
    /// </summary>
    private static Option<KindAndAmount[]> Amounts(string name, string description) => new(name)
    {
        Description = description,
        HelpName = "KIND=AMOUNT",
        CustomParser = Read,
        Arity = ArgumentArity.OneOrMore,
    };

    private static KindAndAmount[] Read(ArgumentResult given)
    {
        var amounts = new List<KindAndAmount>();
        foreach (var token in given.Tokens)
        {
            if (PlayerSheet.TryParse(token.Value, out var reward)) amounts.Add(new(reward.SelectRewardType, reward.Amount));
            else if (LevelIn(token.Value) is { } level) amounts.Add(new(Kind: null, level));
            else given.AddError($"{token.Value} isn't KIND=AMOUNT, as in level=50 or coins=7. The kinds are: {Kinds()}.");
        }
        return [.. amounts];
    }

    private static int? LevelIn(string text)
    {
        // The pattern needs exactly two parts: level=50 fits, while level and level=5=0 give null.
        if (text.Split('=') is not [var word, var number]) return null;
        if (!word.Equals("level", StringComparison.OrdinalIgnoreCase)) return null;
        // Zero, negative numbers, and text that isn't a number or overflows an int give null,
        // which Read reports as an error.
        return int.TryParse(number, out var level) && level > 0 ? level : null;
    }

    private static string Kinds() => string.Join(", ", Enum.GetValues<RewardTypes>().Where(MyDB.IsKept));

    /// <summary>
    /// The exit code is returned so that a check can print its reason and leave the command in one
    /// statement.
    /// </summary>
    private static int Refuse(string sentence)
    {
        Console.Error.WriteLine(sentence);
        return 1;
    }

    /// <param name="Kind">The kind of reward; null for the level.</param>
    private readonly record struct KindAndAmount(RewardTypes? Kind, int Amount);
}
