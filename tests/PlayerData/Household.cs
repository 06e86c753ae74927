using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Tests.Year;

namespace Dornapel.Tests.PlayerData;

/// <summary>
/// Devices of players who sign in and choose a game through the real panels. Here, a game is a save with a name and an expected number of
/// whisks.
/// </summary>
internal sealed class Household : IDisposable
{
    public const string ThisDevice = "This device", YourAccount = "Your account", SetAside = "Set aside", PlayingNow = "Playing now";

    public const string NameKey = "NameOfTheGame";

    /// <summary>The player's level in the first game. In each further game it is one higher.</summary>
    public const int LevelOfFirstGame = 11;

    /// <summary>The number of whisks that each game must have.</summary>
    public Dictionary<string, int> ExpectedWhisks { get; } = [];

    /// <summary>The account of each game; empty before the first sign-in.</summary>
    public Dictionary<string, string> Owners { get; } = [];

    public TestCloud Cloud { get; } = new(() => GameOptions.FirstDayOfTests);

    public List<Device> Devices { get; } = [];

    /// <summary>Until this is set, devices earn a reward just before another game replaces theirs.</summary>
    public bool HasStoppedEarning { get; set; }

    /// <summary>The steps so far, to explain a failure.</summary>
    public List<string> Story { get; } = [];

    /// <param name="game">The name of a game that the device has without an account; empty for a new device.</param>
    public Device Add(string game, string account = "Ann")
    {
        Devices.Add(new(this, game, account));
        return Devices[^1];
    }

    /// <summary>Expects all devices to agree, and to have exactly these games, each with everything that was earned in it.</summary>
    public void ExpectAll(params string[] games)
    {
        HasStoppedEarning = true;
        var seen = new Dictionary<string, int>();
        for (var turn = 0; turn <= games.Length; turn++)
        {
            // The second round brings each device what the others have sent in the first.
            for (var round = 0; round < 2; round++) Devices.ForEach(device => device.ComeHome());
            foreach (var device in Devices)
                Expect((Devices[0].Game, Devices[0].Whisks) == (device.Game, device.Whisks), $"{device} differs from {Devices[0]}");
            seen[Devices[0].Game] = Devices[0].Whisks;
            Devices[turn % Devices.Count].SwitchGames();
        }
        var expected = games.ToDictionary(game => game, game => ExpectedWhisks[game]);
        Expect(seen.OrderBy(game => game.Key).SequenceEqual(expected.OrderBy(game => game.Key)),
            $"There should be {string.Join(", ", expected)}, and there is {string.Join(", ", seen)}");
    }

    /// <summary>Expects each account's games to have exactly what was earned in them, on every device.</summary>
    public void ExpectOwn(params string[] accounts)
    {
        HasStoppedEarning = true;
        // Unsent progress on a device reaches the cloud when its owner comes back.
        foreach (var device in Devices)
        {
            foreach (var account in accounts) device.ComeHome(account);
        }
        foreach (var account in accounts)
        {
            var games = Owners.Keys.Where(game => Owners[game] == account).ToList();
            foreach (var device in Devices)
            {
                device.ComeHome(account);
                var seen = new Dictionary<string, int>();
                for (var turn = 0; turn <= games.Count; turn++)
                {
                    seen[device.Game] = device.Whisks;
                    device.SwitchGames();
                }
                // Only the sums are compared, because two games that were begun at the same time under one new account become one.
                var expected = games.Select(game => KeyValuePair.Create(game, ExpectedWhisks[game])).ToList();
                Expect(seen.Values.Sum() == expected.Sum(game => game.Value),
                    $"{account} should have {string.Join(", ", expected)}, and has {string.Join(", ", seen)}");
            }
        }
    }

    public void Expect(bool isSo, string what) => Assert.True(isSo, $"{what}\n{string.Join('\n', Story)}");

    public void Dispose() => Devices.ForEach(device => device.Dispose());

    internal sealed class Device : IDisposable
    {
        public string Game => Root.SPrefs.GetString(NameKey);

        public int Whisks => Root.SPrefs.GetInt(DBKeys.FlyingWhiskStorageKey);

        public bool IsSignedIn => Root.GameUtilities.IsLoggedIn;

        /// <summary>The account that the device signs in with. A change takes effect at the next start.</summary>
        public string Account { get; set; }

        /// <summary>The game that the last sign-in offered beside the one that was played; empty for none.</summary>
        public string Offered { get; private set; } = "";

        public Cable Cable { get; }

        public GameRoot Root => Driven.Game;

        public DrivenGame Driven { get; }

        private readonly Household household;
        private int writesUntilDeath;
        private int writesUntilCut;
        private bool hasDied;

        public Device(Household household, string game, string account)
        {
            this.household = household;
            Account = account;
            Cable = new(household.Cloud, isRemote: true, server: null);
            Driven = new()
            {
                Seed = (ulong)household.Devices.Count + 1,
                CloudHost = Cable,
                Options = options => options with { AccountKey = Account },
                Features = () => [new LanguageFeature(), new SettingsFeature(), new AccountFeature(), new WriteWatcher(this)],
            };
            Cable.Writing += () =>
            {
                if (writesUntilCut == 0) return;
                writesUntilCut--;
                if (writesUntilCut > 0) return;
                Cable.Cut();
                Tell("(the connection is cut)");
            };
            if (game != "") Begin(game);
        }

        /// <summary>Names the device's new save, and gives it a level and whisks that identify it.</summary>
        public void Begin(string game)
        {
            household.ExpectedWhisks.Add(game, 1000 * (household.ExpectedWhisks.Count + 1));
            Root.SPrefs.SetInt(DBKeys.Level, LevelOfFirstGame + household.ExpectedWhisks.Count - 1);
            Root.SPrefs.SetInt(DBKeys.FlyingWhiskStorageKey, household.ExpectedWhisks[game]);
            Root.SPrefs.SetString(NameKey, game);
            household.Owners[game] = IsSignedIn ? Account : "";
            Tell("begins");
        }

        public void Earn(int amount)
        {
            if (Game == "") return;
            Root.Rewards.Grant([new(RewardTypes.FlyingWhisk, amount)]);
            household.ExpectedWhisks[Game] += amount;
            Tell($"earns {amount}");
        }

        /// <summary>The write with this number, counted from now, reaches the cloud, and its answer is lost with the connection.</summary>
        public Device LoseAnswer(int write = 1)
        {
            writesUntilCut = write;
            return this;
        }

        /// <summary>The game is killed when it has stored this number of further writes.</summary>
        public Device DieAtWrite(int write)
        {
            writesUntilDeath = write;
            return this;
        }

        public void Sync() => Do("syncs", "press Settings; try Sync; wait 2");

        /// <param name="choice">The card that the player takes, if asked.</param>
        public void SignIn(string choice = ThisDevice)
        {
            if (IsSignedIn) return;
            var game = Game;
            Offered = "";
            Do($"signs in, and would take \"{choice}\"", "press Settings; press SignIn; try Sign in; wait 2", () =>
            {
                if (!Driven.Look.Open.Contains("TwoGames")) return;
                var cards = Driven.Look.Texts.SkipWhile(text => text is not (ThisDevice or SetAside)).ToList();
                var levels = cards.FindAll(text => text.StartsWith("Level ")).Select(text => int.Parse(text["Level ".Length..]));
                var gamesOnCards = levels.Select(level => household.ExpectedWhisks.Keys.ElementAt(level - LevelOfFirstGame));
                Offered = gamesOnCards.First(other => other != Game);
                Tell($"is offered {Offered}");
                // The cards are either "This device" and "Your account", or "Set aside" and "Playing now".
                var firstCard = cards.Contains(ThisDevice) ? ThisDevice : SetAside;
                var secondCard = cards.Contains(ThisDevice) ? YourAccount : PlayingNow;
                var card = choice is ThisDevice or SetAside ? firstCard : secondCard;
                Driven.Drive($"press {card}; wait 2");
            });
            if (IsSignedIn && household.Owners.GetValueOrDefault(game) == "") household.Owners[game] = Account;
        }

        public void SignOut()
        {
            if (IsSignedIn) Do("signs out", "press Settings; press SignIn; press Sign out; wait 1");
        }

        /// <summary>Earns a reward without a connection, and signs out before it is sent.</summary>
        public void SignOutUnsent(int earned)
        {
            Cable.Cut();
            Earn(earned);
            SignOut();
            Cable.Mend();
        }

        /// <summary>Signs out and in, and chooses the game that was set aside.</summary>
        public void SwitchGames()
        {
            SignOut();
            SignIn(SetAside);
        }

        public void Delete()
        {
            Do("deletes the player's data", "press Settings; press DeleteData; press Delete data; press Delete for good; wait 6");
            var hasFailed = Game != "";
            if (hasFailed) return;
            var ownGames = household.Owners.Keys.Where(game => household.Owners[game] == Account).ToList();
            foreach (var game in ownGames) household.Owners.Remove(game);
        }

        public void Restart(string? account = null)
        {
            Account = account ?? Account;
            Driven.Quit();
            Do($"starts again with the key of {Account}", "wait 2");
        }

        /// <summary>Restores the connection, changes to the other account if one is given, signs in and syncs.</summary>
        public void ComeHome(string? account = null)
        {
            writesUntilDeath = 0;
            writesUntilCut = 0;
            Cable.Mend();
            if (account is not null && account != Account)
            {
                Sync();
                SignOut();
                Restart(account);
            }
            Do("comes home", "wait 2");
            SignIn(PlayingNow);
            Sync();
        }

        public override string ToString() => $"Device {household.Devices.IndexOf(this) + 1} ({Game} {Whisks})";

        public void Dispose() => Driven.Dispose();

        private void Tell(string what) => household.Story.Add($"{this} {what}");

        private void Do(string what, string steps, Action? then = null)
        {
            Tell(what);
            try
            {
                Driven.Drive($"home; wait 1; home; {steps}");
                then?.Invoke();
                // If the game is about to be replaced, a reward earned now must not be lost.
                if (Root.CloudSave.Swap.IsReady && !household.HasStoppedEarning && !hasDied) Earn(7);
                Driven.Drive("home; wait 1; home");
            }
            catch (DriveException) when (hasDied || Cable.IsCut)
            {
                // The control that the player would have pressed is missing.
            }
            writesUntilDeath = 0;
            if (!hasDied) return;
            hasDied = false;
            Driven.Kill();
            Cable.Mend();
            Tell("has died, and starts again");
        }

        private sealed class WriteWatcher(Device device) : IFeature
        {
            public void PlugInto(GameApp app)
            {
                app.Game.CloudSave.UserData.FollowTexts(NameKey);
                app.Game.Preferences.Written += () =>
                {
                    if (device.writesUntilDeath == 0) return;
                    device.writesUntilDeath--;
                    if (device.writesUntilDeath > 0) return;
                    device.Driven.DieHere();
                    device.Cable.Cut(isForGood: true);
                    device.hasDied = true;
                };
            }
        }
    }
}
