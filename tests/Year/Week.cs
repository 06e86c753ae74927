using Dornapel.Game;
using Dornapel.Game.App;
using Dornapel.Game.DevTools.Driving;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Competitive;
using Dornapel.Game.Events.DailyQuests;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Events.MiniGames;
using Dornapel.Game.Events.Season;
using Dornapel.Game.Foundation;
using Dornapel.Game.Home;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;
using Dornapel.Platform.Chance;

namespace Dornapel.Tests.Year;

/// <summary>
/// One player on two devices, who uses them on different days or on the same day. The devices are mostly offline, and some answers of the
/// server are lost. At the end both devices are equal, and everything that the player has done counts exactly once. The same seed gives the
/// same week.
/// </summary>
internal sealed class Week : IDisposable
{
    /// <summary>The name of this simulation in <c>./play measure year</c>.</summary>
    public const string Cast = "Devices";

    /// <summary>From this level on, all events are open.</summary>
    private const int FirstLevel = 50;

    /// <summary>Large enough that no stock falls to 0, where part of a cost could go unpaid.</summary>
    private const int StartAmount = 5000;

    private const string LevelPrefix = "level ";

    private const int MaxSwapTries = 10;
    private const int MaxSyncRounds = 4;

    private static readonly RewardTypes[] Stocks =
        [.. Enum.GetValues<RewardTypes>().Where(kind => MyDB.IsKept(kind) && !kind.IsMinutes() && kind != RewardTypes.Life)];

    /// <summary>The more often an act stands here, the likelier it is.</summary>
    private static readonly Act[] Acts =
    [
        Act.WinLevel, Act.WinLevel, Act.WinLevel, Act.TakeDailyReward, Act.TakeDailyBonus, Act.TakeFreeCoins, Act.BuyPack,
        Act.DoQuest, Act.DoQuest, Act.DoTask,
    ];

    private readonly int seed;
    private readonly Findings findings;
    private readonly Action<string>? trace;
    private readonly Dice dice;
    private readonly TestCloud cloud;
    private readonly Visitor staff;
    private readonly PlayerDevice[] devices;
    private readonly Dictionary<RewardTypes, int> startAmounts = [];

    /// <summary>The minimum and maximum that each deed has paid. They can differ if both devices have done it.</summary>
    private readonly Dictionary<string, (Dictionary<RewardTypes, int> Min, Dictionary<RewardTypes, int> Max)> deeds = [];

    /// <summary>The deeds whose reward the player has earned, and which must be paid by the end of the week.</summary>
    private readonly HashSet<string> earned = [];
    private readonly List<string> history = [];

    /// <summary>The claims that aren't in <see cref="deeds"/> yet.</summary>
    private readonly List<(string Deed, RewardList Rewards)> claims = [];
    private DateTime now;
    private int lastNumber;
    private int totalDays;

    public Week(int seed, Findings findings, Action<string>? trace = null)
    {
        this.seed = seed;
        this.findings = findings;
        this.trace = trace;
        dice = new((ulong)seed, Cast);
        now = GameOptions.FirstDayOfTests.Date.AddDays(dice.Next(1, 32)).AddHours(8);
        cloud = new(() => now);
        staff = new(cloud, TestCloud.StaffKey);
        devices =
        [
            new("first", cloud, now, level: FirstLevel, seed: dice.Next(1000), Claimed),
            new("second", cloud, now, level: 1, seed: dice.Next(1000), Claimed),
        ];
        foreach (var kind in Stocks) devices[0].Game.Game.MyDB.Grant(kind, StartAmount);
        foreach (var device in devices)
        {
            device.Game.Drive("home; press Settings; press SignIn; press Sign in; press OK; home; wait 2; home");
            device.Cable.Cut();
        }
        foreach (var kind in Stocks) startAmounts[kind] = devices[0].Count(kind);
        claims.Clear();
    }

    public void Live(int days = 7)
    {
        totalDays = days;
        try
        {
            PassDays(days);
            CheckResults();
        }
        catch (DriveException fault)
        {
            Complain(fault.Message);
        }
    }

    public void Dispose()
    {
        foreach (var device in devices) device.Game.Dispose();
        staff.Dispose();
    }

    private void PassDays(int days)
    {
        for (var day = 0; day < days; day++)
        {
            var usesBoth = dice.Next(3) == 0;
            var todaysDevice = dice.Pick(devices);
            for (var deed = 0; deed < 8; deed++)
            {
                now = now.AddMinutes(dice.Next(5, 60));
                var device = usesBoth ? dice.Pick(devices) : todaysDevice;
                CatchUp(device);
                if (dice.Next(4) == 0) Connect(device, losesAnswer: dice.Next(4) == 0, diesAt: dice.Next(3) == 0 ? dice.Next(1, 16) : 0);
                else Do(device, dice.Pick(Acts));
            }

            // Now and then the player is away for some days, so that events can end meanwhile.
            if (day < days - 1) now = now.Date.AddDays(dice.Next(4) > 0 ? 1 : dice.Next(2, 12)).AddHours(dice.Between(7, 12));
        }

        foreach (var device in devices) CatchUp(device);

        // A homecoming after a sync may pay something, which has to be synced, too. So each device connects at least twice.
        for (var round = 0; round < 2 || (round < MaxSyncRounds && Differences().Any()); round++)
            foreach (var device in devices)
            {
                Connect(device, canGetGift: false);
                if (round == 0) ClaimAll(device);
            }
    }

    private void Do(PlayerDevice device, Act act)
    {
        var app = device.Game.App;
        var game = device.Game.Game;
        if (act == Act.DoQuest && Quest(device) is null) act = Act.DoTask;
        var before = device.Holdings;
        var deed = DeedOf(device, act);
        if (act == Act.WinLevel && app.Levels.IsAnyLeft)
        {
            WinLevel(device);
            Record(device, deed, before);
            RunAndRecord(device, "home; wait 1; home");
            return;
        }

        switch (act)
        {
            case Act.TakeDailyReward:
                app.Find<DailyRewardFeature>()!.Ladder!.Take();
                break;
            case Act.TakeDailyBonus:
                var bonus = app.Find<DailyBonusFeature>()!.Bonus!;
                bonus.CollectedTodayReward(bonus.GetMyClaimedIndex());
                break;
            case Act.TakeFreeCoins:
                game.Rewards.Grant([new(RewardTypes.Coin, 25)]);
                break;
            case Act.BuyPack:
                new BoosterPacks(game.Rewards).Buy(dice.Pick(Booster.All));
                break;
            case Act.DoQuest:
                var quest = Quest(device)!;
                quest.CollectedTarget(quest.taskInfo.RequiredAmount);
                quest.Claim();
                break;
            case Act.DoTask:
                if (Rooms(device).TaskManager.ActiveTasks is [var task, ..]) Rooms(device).Execution.PlayTask(task.LocalNo);
                break;
        }

        Record(device, deed, before);
        PlayLadder(device);
        TakeFromPass(device);
        Compete(device);
        OpenABox(device);
        GoShopping(device);
    }

    private string DeedOf(PlayerDevice device, Act act)
    {
        var today = device.Game.Game.Days.Today;
        return act switch
        {
            Act.WinLevel => $"{LevelPrefix}{device.Game.Game.MyDB.CurrentLevel}",
            Act.TakeDailyReward => $"gift of {today}",
            Act.TakeDailyBonus => $"bonus of {today}",
            Act.TakeFreeCoins => Numbered("free coins"),
            Act.BuyPack => Numbered("pack"),
            Act.DoQuest => $"quest {Quest(device)!.taskInfo.TaskId} of {today}",
            _ => $"task {Rooms(device).Save.CurrentAreaId} {Rooms(device).TaskManager.ActiveTasks.FirstOrDefault()?.LocalNo}",
        };
    }

    /// <summary>Makes the name of a deed unique, so that the deed counts each time it is done.</summary>
    private string Numbered(string deed)
    {
        lastNumber++;
        return $"{deed} {lastNumber}";
    }

    private void WinLevel(PlayerDevice device)
    {
        // An event may show something first.
        for (var tries = 0; tries < 5 && device.Game.App.Scene.Kind != MyScenes.Match3Scene; tries++)
            device.Game.Drive("home; try Level; wait 1; try Play; wait 2");
        try
        {
            device.Game.Drive("win");
        }
        catch (DriveException fault) when (fault.Message.Contains("The level could not be"))
        {
            // The robot can't steer a cup out of a dead end. That is not a fault of the game.
            findings.Count("levels that the robot has given up");
        }
    }

    /// <summary>Uses one of these, or none: the VIP pass, the lucky spin, the piggy bank, the endless treasure, the star bag.</summary>
    private void GoShopping(PlayerDevice device)
    {
        var app = device.Game.App;
        var before = device.Holdings;
        switch (dice.Next(8))
        {
            case 0:
                var pass = app.Find<VipPassFeature>()!.Pass!;
                var bought = pass.OnVIPOfferPurcahsed(dice.Pick([.. VipData.Kinds]));
                if (bought is null) pass.OnTodayRewardCollect();
                break;
            case 1:
                var wheel = device.Game.Events.GetEvent<Vexo_SpinWheelManager>()!;
                wheel.Spin(wheel.Wheel);
                break;
            case 2:
                var piggyBank = app.Find<SavingsFeature>()!.PiggyBank!;
                while (!piggyBank.IsCurrentPotFull) piggyBank.IncreasePotAmount();
                piggyBank.Break();
                break;
            case 3:
                var treasure = app.Find<EndlessTreasureFeature>()!.Treasure!;
                var chain = dice.Pick(Enum.GetValues<SidePanels>());
                treasure.Claim(chain, treasure.GetCurrentOfferCount(chain));
                break;
            case 4: app.Find<StarBagFeature>()!.Bag!.Open(); break;
            default: return;
        }
        Record(device, "shopping", before);
    }

    private void CatchUp(PlayerDevice device)
    {
        if (now <= device.Game.Now) return;
        RunAndRecord(device, FormattableString.Invariant($"skip {(now - device.Game.Now).TotalMinutes:0.##}m"));
        Compete(device);
        RunAndRecord(device, "home");
    }

    /// <summary>Runs a script, and records what it pays: a chest after days away, or steps of events that a win has filled.</summary>
    private void RunAndRecord(PlayerDevice device, string script)
    {
        var before = device.Holdings;
        device.Game.Drive(script);
        Record(device, Numbered("homecoming"), before);
    }

    private static Vexo_CollectItemQuest? Quest(PlayerDevice device) =>
        device.Game.Events.GetEvent<Vexo_DailyQuests>()?.activeQuests.FirstOrDefault(quest => quest.taskStatus != QuestStatus.Collected);

    /// <summary>Fills the current step of an event, and may claim it. The other device may claim the same step.</summary>
    private void PlayLadder(PlayerDevice device)
    {
        if (dice.Next(3) > 0) return;
        var ladder = dice.Pick([.. device.Game.Events.AllMyEventsGameObject.OfType<LadderEvent>()]);
        var before = device.Holdings;
        if (ladder is { IsClaimReady: false, Current: { } step } && ladder.CanCollectProgress() && ladder.Timer.Period is { } period)
        {
            ladder.AddIntoCollection(step.Goal);
            var paidDeeds = device.Game.Game.PaidDeeds;
            var deed = PaidDeeds.OfDay(ladder.EventName, period.Start);
            earned.Add($"{deed} {paidDeeds.TimesDone(deed)}");
        }

        if (dice.Next(2) == 0) ladder.ClaimRewards();
        Record(device, $"a step of the {ladder.EventName}", before);
    }

    /// <summary>
    /// Claims everything that still waits. A reward that was lost on the way can't be claimed, and is missing at the end.
    /// </summary>
    private void ClaimAll(PlayerDevice device)
    {
        var before = device.Holdings;
        foreach (var ladder in device.Game.Events.AllMyEventsGameObject.OfType<LadderEvent>())
        {
            LadderClaim? claim;
            do claim = ladder.ClaimRewards();
            while (claim is not null);
        }

        var box = device.Game.Events.GetEvent<Vexo_SecretBoxController>()!;
        while (box.Current is not null)
        {
            var collected = box.CollectAndQuit();
            if (collected is null) box.GiveUp();
            // Continues with the next open game, if there is one.
            box.InitializeBasicEvent();
        }

        Record(device, "all that waits", before);
    }

    /// <summary>Tries to claim one of the season pass's rewards, or now and then buys the pass.</summary>
    private void TakeFromPass(PlayerDevice device)
    {
        if (dice.Next(2) > 0 || device.Game.Events.GetEvent<Vexo_VerirEduzController>() is not { } pass) return;
        var before = device.Holdings;
        var taken = dice.Next(15) == 0 ? pass.OnSeasonPassPurchased()
            : pass.OnClaimSeasonPassReward(dice.Next(6), dice.Next(2) == 0 ? SeasonPassState.NORMAL : SeasonPassState.PURCHASED);
        if (taken is not null) Record(device, "a reward of the season pass", before);
    }

    private void Compete(PlayerDevice device)
    {
        foreach (var contest in device.Game.Events.Shown.Select(shown => shown.Rules).OfType<Contest>().ToList())
        {
            var before = device.Holdings;
            if (contest.IsOffered) contest.ActivateEvent();
            if (contest.Table is { IsTodaysData: true, Prize.Count: 0 }) contest.AddScore(dice.Next(40));
            if (contest.CollectEventRewards() is not null) Record(device, $"prize of the {contest.GetMyName()}", before);
        }
    }

    private void OpenABox(PlayerDevice device)
    {
        if (dice.Next(4) > 0 || device.Game.Events.GetEvent<Vexo_SecretBoxController>() is not { IsOffered: true } box) return;
        var before = device.Holdings;
        var hasStarted = box.OnPlayButtonClicked();
        if (!hasStarted) return;
        box.Begin();
        box.ClickedOnGift(dice.Next(SecretBoxData.Cloches));
        if (dice.Next(2) == 0)
        {
            var collected = box.CollectAndQuit();
            if (collected is null) box.GiveUp();
        }

        Record(device, Numbered("secret box"), before);
    }

    /// <param name="diesAt">The number of the write after which the game is killed, from 1. At 0 the game is not killed.</param>
    private void Connect(PlayerDevice device, bool losesAnswer = false, int diesAt = 0, bool canGetGift = true)
    {
        Note(device, losesAnswer ? "connects, and is cut off while it sends" : "connects");
        int? claimsAtDeath = null;
        device.Written = () =>
        {
            diesAt--;
            if (diesAt != 0) return;
            device.Game.DieHere();
            device.Cable.Cut();
            claimsAtDeath = claims.Count;
        };
        if (losesAnswer) device.Cable.Writing += Cut;

        device.Cable.Mend();
        for (var tries = 0; tries == 0 || device.Game.Game.CloudSave.Swap.IsReady; tries++)
        {
            if (tries == MaxSwapTries) throw new DriveException("Another save lies ready, and the game does not start with it.");
            device.Game.Drive("home; wait 2; home");
        }

        device.Cable.Writing -= Cut;
        device.Written = null;
        if (claimsAtDeath is { } storedCount)
        {
            claims.RemoveRange(storedCount, claims.Count - storedCount);
            device.Game.Kill().Drive("home");
            Note(device, "is killed meanwhile, and starts again");
        }

        // A sync may restart the game, which pays for days away and for events that have ended.
        RecordClaims();
        if (!losesAnswer && claimsAtDeath is null && canGetGift) OpenAGift(device);
        device.Cable.Cut();

        void Cut() => device.Cable.Cut();
    }

    /// <summary>
    /// Notes a claim by its deed and the number of times that the deed was done before. So both devices have the same name for the same
    /// reward. A claim without a deed counts on each device.
    /// </summary>
    private void Claimed(GameRoot game, RewardList rewards)
    {
        if (game.PaidDeeds.Parts is { Count: > 0 } parts)
            claims.AddRange(parts.Select(part => ($"{part.Deed} {game.PaidDeeds.TimesDone(part.Deed)}", part.Rewards)));
        else if (game.PaidDeeds.OfThisWrite() is { } deed) claims.Add(($"{deed} {game.PaidDeeds.TimesDone(deed)}", rewards));
        else claims.Add((Numbered("claim"), rewards));
    }

    /// <summary>Sends a gift from the staff and claims it. The server stores that it is claimed, and the save contains its coins.</summary>
    private void OpenAGift(PlayerDevice device)
    {
        if (dice.Next(2) == 0 || device.Game.Game.Cloud.PlayerId is not { } id || !device.Game.Game.Cloud.IsOnline) return;
        var before = device.Holdings;
        lastNumber++;
        var uniqueAmount = 7001 + lastNumber;
        var gift = new Vexo_InboxMessage(now.Ticks, "Thank you!", [id]) { messageRewardData = [new(RewardTypes.Coin, uniqueAmount)] };
        staff.Set(DocumentPaths.GetInboxDocument(gift.Id), gift.ToFields());
        device.Game.Await(device.Game.App.Find<InboxFeature>()!.Handler.MakeUserMessageRewardClaimed(gift.Id));
        Record(device, $"gift of {uniqueAmount} from the staff", before);
    }

    /// <param name="before">The player's possessions before the deed.</param>
    private void Record(PlayerDevice device, string what, Dictionary<RewardTypes, int> before)
    {
        var brought = Stocks.ToDictionary(kind => kind, kind => device.Count(kind) - before[kind]);
        var names = claims.Where(one => one.Rewards.Count > 0).Select(one => one.Deed);
        var amounts = brought.Where(one => one.Value != 0).Select(one => $"{one.Value} {one.Key}");
        Note(device, $"{what}: {string.Join(", ", amounts.Concat(names))}");
        var claimed = RecordClaims();
        var unclaimed = Stocks.ToDictionary(kind => kind, kind => brought[kind] - claimed[kind]);
        if (unclaimed.Values.Any(amount => amount != 0)) AddDeed(what, unclaimed);
    }

    /// <summary>Records the waiting claims, and returns their total.</summary>
    private Dictionary<RewardTypes, int> RecordClaims()
    {
        var total = Stocks.ToDictionary(kind => kind, _ => 0);
        foreach (var (deed, rewards) in claims)
        {
            var brought = Stocks.ToDictionary(kind => kind, rewards.AmountOf);
            AddDeed(deed, brought);
            foreach (var kind in Stocks) total[kind] += brought[kind];
        }
        claims.Clear();
        return total;
    }

    private void AddDeed(string deed, Dictionary<RewardTypes, int> brought)
    {
        var (min, max) = deeds.GetValueOrDefault(deed, (brought, brought));
        deeds[deed] = (Stocks.ToDictionary(kind => kind, kind => Math.Min(min[kind], brought[kind])),
            Stocks.ToDictionary(kind => kind, kind => Math.Max(max[kind], brought[kind])));
    }

    private IEnumerable<string> Differences()
    {
        var first = devices[0].Save.GetUserData();
        var second = devices[1].Save.GetUserData();
        // The other rows may differ. For example, the rivals of an event play on whenever it is opened.
        return from row in devices[0].Save.Rows
               where row.Way is JoinWay.Stock or JoinWay.Grows || row.Record == DBKeys.Level
               let pair = (First: $"{first.GetValueOrDefault(row.Key)}", Second: $"{second.GetValueOrDefault(row.Key)}")
               where pair.First != pair.Second
               select $"The two devices differ in {row.Key}: {pair.First} and {pair.Second}";
    }

    private void CheckResults()
    {
        foreach (var difference in Differences()) Complain(difference);
        var device = devices[0];
        foreach (var kind in Stocks)
        {
            var max = startAmounts[kind] + deeds.Values.Sum(deed => deed.Max[kind]);
            // If both devices have done a deed, the larger reward counts. But the save counts all won levels together as one deed, so the
            // smaller reward of a level may count.
            var min = max - deeds.Where(deed => deed.Key.StartsWith(LevelPrefix))
                .Sum(deed => deed.Value.Max[kind] - deed.Value.Min[kind]);
            if (device.Count(kind) < min || device.Count(kind) > max)
                Complain($"The player has {device.Count(kind)} {kind}, and has earned {min}{(max > min ? $" to {max}" : "")}.");
        }
        foreach (var lost in earned.Except(deeds.Keys)) Complain($"Nobody has paid for {lost}.");
        findings.Count("weeks on two devices");
    }

    private void Complain(string fault) =>
        findings.Add(fault, $"  {string.Join("\n  ", history)}\n"
            + $"  Again: ./play measure year {Cast} seed={seed} days={totalDays} stretch={totalDays} steps");

    private void Note(PlayerDevice device, string what)
    {
        history.Add($"{now:ddd d MMM HH:mm} {device.Name}, "
            + $"level {device.Game.Game.MyDB.CurrentLevel}, {device.Count(RewardTypes.Coin)} coins: {what}");
        trace?.Invoke(history[^1]);
    }

    private static InitializerManager Rooms(PlayerDevice device) => device.Game.App.Find<RoomsFeature>()!.Areas;

    private enum Act { WinLevel, TakeDailyReward, TakeDailyBonus, TakeFreeCoins, BuyPack, DoQuest, DoTask }

    /// <summary>One of the player's two devices.</summary>
    private sealed class PlayerDevice
    {
        public string Name { get; }

        public Cable Cable { get; }

        /// <summary>Called at each write to the store.</summary>
        public Action? Written { get; set; }

        public DrivenGame Game { get; }

        public UserData Save => Game.Game.CloudSave.UserData;

        public Dictionary<RewardTypes, int> Holdings => Stocks.ToDictionary(kind => kind, Count);

        public PlayerDevice(string name, TestCloud cloud, DateTime now, int level, int seed, Action<GameRoot, RewardList> claimed)
        {
            Name = name;
            Cable = new(cloud, isRemote: true, server: null);
            Game = new()
            {
                Seed = (ulong)seed,
                Now = now,
                Level = level,
                CloudHost = Cable,
                Features = () => [.. Features.All(), new RewardListener(claimed, () => Written?.Invoke())],
                Options = options => options with { AccountKey = "the same on both" },
            };
        }

        public int Count(RewardTypes kind) => Game.Game.MyDB.GetRewardData(kind);
    }

    /// <summary>Reports each claim and each write to the store.</summary>
    private sealed class RewardListener(Action<GameRoot, RewardList> claimed, Action written) : IFeature
    {
        public void PlugInto(GameApp app)
        {
            app.Game.Rewards.Marked += (rewards, _) => claimed(app.Game, rewards);
            app.Game.Preferences.Written += written;
        }
    }
}
