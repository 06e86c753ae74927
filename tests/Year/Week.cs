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
/// One player on two devices, in turn and at the same time, offline at seeded moments, with lost answers. At the end both devices are
/// equal, and everything that the player has done counts exactly once. The same seed gives the same week.
/// </summary>
internal sealed class Week : IDisposable
{
    public const string Cast = "Devices";

    /// <summary>From here on all events are open.</summary>
    private const int FirstLevel = 50;

    /// <summary>Large enough that no stock falls to 0, where part of a cost could go unpaid.</summary>
    private const int Plenty = 5000;

    private const string OfLevel = "level ";

    private const int MaxStarts = 10;
    private const int MaxRounds = 4;

    private static readonly RewardTypes[] Stocks =
        [.. Enum.GetValues<RewardTypes>().Where(kind => MyDB.IsKept(kind) && !kind.IsMinutes() && kind != RewardTypes.Life)];

    private readonly int seed;
    private readonly Findings findings;
    private readonly Action<string>? trace;
    private readonly Dice dice;
    private readonly TestCloud cloud;
    private readonly Visitor staff;
    private readonly Seat[] seats;
    private readonly Dictionary<RewardTypes, int> start = [];

    /// <summary>The minimum and maximum that each deed has paid, where both devices have done it.</summary>
    private readonly Dictionary<string, (Dictionary<RewardTypes, int> Min, Dictionary<RewardTypes, int> Max)> deeds = [];

    /// <summary>The rewards that are ready, by the deed that pays for them.</summary>
    private readonly HashSet<string> earned = [];
    private readonly List<string> story = [];

    /// <summary>The claims of the current device since the last entry.</summary>
    private readonly List<(string Deed, RewardList Rewards)> claims = [];
    private DateTime now;
    private int unique;
    private int lasts;

    public Week(int seed, Findings findings, Action<string>? trace = null)
    {
        this.seed = seed;
        this.findings = findings;
        this.trace = trace;
        dice = new((ulong)seed, Cast);
        now = GameOptions.FirstDayOfTests.Date.AddDays(dice.Next(1, 32)).AddHours(8);
        cloud = new(() => now);
        staff = new(cloud, TestCloud.StaffKey);
        seats = [new("first", cloud, now, FirstLevel, dice.Next(1000), Claimed), new("second", cloud, now, 1, dice.Next(1000), Claimed)];
        foreach (var kind in Stocks) seats[0].Game.Game.MyDB.Grant(kind, Plenty);
        foreach (var seat in seats)
        {
            seat.Game.Drive("home; press Settings; press SignIn; press Sign in; press OK; home; wait 2; home");
            seat.Cable.Cut();
        }
        foreach (var kind in Stocks) start[kind] = seats[0].Count(kind);
        claims.Clear();
    }

    public void Live(int days = 7)
    {
        lasts = days;
        try
        {
            PassDays(days);
            Judge();
        }
        catch (DriveException fault)
        {
            Complain(fault.Message);
        }
    }

    public void Dispose()
    {
        foreach (var seat in seats) seat.Game.Dispose();
        staff.Dispose();
    }

    private void PassDays(int days)
    {
        for (var day = 0; day < days; day++)
        {
            var both = dice.Next(3) == 0;
            var sitting = dice.Pick(seats);
            for (var deed = 0; deed < 8; deed++)
            {
                now = now.AddMinutes(dice.Next(5, 60));
                var seat = both ? dice.Pick(seats) : sitting;
                CatchUp(seat);
                if (dice.Next(4) == 0) Connect(seat, losesAnswer: dice.Next(4) == 0, diesAt: dice.Next(3) == 0 ? dice.Next(1, 16) : 0);
                else Do(seat, dice.Next(10));
            }
            // Now and then the player is away until another period of an event.
            if (day < days - 1) now = now.Date.AddDays(dice.Next(4) > 0 ? 1 : dice.Next(2, 12)).AddHours(dice.Between(7, 12));
        }
        foreach (var seat in seats) CatchUp(seat);
        // Rewards shown and paid on coming home after the sync belong to the next entry.
        for (var round = 0; round < 2 || (round < MaxRounds && Differences().Any()); round++)
            foreach (var seat in seats)
            {
                Connect(seat, mayGet: false);
                if (round == 0) ClaimAll(seat);
            }
    }

    private void Do(Seat seat, int what)
    {
        var app = seat.Game.App;
        var game = seat.Game.Game;
        var today = game.Days.Today;
        var before = seat.Holdings;
        var deed = what switch
        {
            0 or 1 or 2 => $"{OfLevel}{game.MyDB.CurrentLevel}",
            3 => $"gift of {today}",
            4 => $"bonus of {today}",
            5 => $"free coins {++unique}",
            6 => $"pack {++unique}",
            7 or 8 when Quest(seat) is { } quest => $"quest {quest.taskInfo.TaskId} of {today}",
            _ => $"task {Rooms(seat).Save.CurrentAreaId} {Rooms(seat).TaskManager.ActiveTasks.FirstOrDefault()?.LocalNo}",
        };
        switch (what)
        {
            case 0 or 1 or 2 when !app.Levels.IsAnyLeft: break;
            case 0 or 1 or 2:
                // An event may show something first.
                for (var tries = 0; tries < 5 && app.Scene.Kind != MyScenes.Match3Scene; tries++)
                    seat.Game.Drive("home; try Level; wait 1; try Play; wait 2");
                try
                {
                    seat.Game.Drive("win");
                }
                catch (DriveException fault) when (fault.Message.Contains("The level could not be"))
                {
                    // The robot can't steer a cup out of a dead end. That is not a fault of the game.
                    findings.Count("levels that the robot has given up");
                }
                Book(seat, deed, before);
                ComeHome(seat, "home; wait 1; home");
                return;
            case 3: app.Find<DailyRewardFeature>()!.Ladder!.Take(); break;
            case 4:
                var bonus = app.Find<DailyBonusFeature>()!.Bonus!;
                bonus.CollectedTodayReward(bonus.GetMyClaimedIndex());
                break;
            case 5: game.Rewards.Grant([new(RewardTypes.Coin, 25)]); break;
            case 6: new BoosterPacks(game.Rewards).Buy(dice.Pick(Booster.All)); break;
            case 7 or 8 when Quest(seat) is { } quest:
                quest.CollectedTarget(quest.taskInfo.RequiredAmount);
                quest.Claim();
                break;
            default:
                if (Rooms(seat).TaskManager.ActiveTasks is [var task, ..]) Rooms(seat).Execution.PlayTask(task.LocalNo);
                break;
        }
        Book(seat, deed, before);
        Climb(seat);
        TakeFromPass(seat);
        Compete(seat);
        OpenABox(seat);
        GoShopping(seat);
    }

    /// <summary>Buys, fills and spins things beside the events.</summary>
    private void GoShopping(Seat seat)
    {
        var app = seat.Game.App;
        var before = seat.Holdings;
        switch (dice.Next(8))
        {
            case 0:
                var pass = app.Find<VipPassFeature>()!.Pass!;
                if (pass.OnVIPOfferPurcahsed(dice.Pick([.. VipData.Kinds])) is null) pass.OnTodayRewardCollect();
                break;
            case 1:
                var wheel = seat.Game.Events.GetEvent<Vexo_SpinWheelManager>()!;
                wheel.Spin(wheel.Wheel);
                break;
            case 2:
                var pot = app.Find<SavingsFeature>()!.PiggyBank!;
                while (!pot.IsCurrentPotFull) pot.IncreasePotAmount();
                pot.Break();
                break;
            case 3:
                var treasure = app.Find<EndlessTreasureFeature>()!.Treasure!;
                var chain = dice.Pick(Enum.GetValues<SidePanels>());
                treasure.Claim(chain, treasure.GetCurrentOfferCount(chain));
                break;
            case 4: app.Find<StarBagFeature>()!.Bag!.Open(); break;
            default: return;
        }
        Book(seat, "shopping", before);
    }

    private void CatchUp(Seat seat)
    {
        if (now <= seat.Game.Now) return;
        ComeHome(seat, FormattableString.Invariant($"skip {(now - seat.Game.Now).TotalMinutes:0.##}m"));
        Compete(seat);
        ComeHome(seat, "home");
    }

    /// <summary>After days away the player finds a chest, and events pay for what the win has filled.</summary>
    private void ComeHome(Seat seat, string way)
    {
        var before = seat.Holdings;
        seat.Game.Drive(way);
        Book(seat, $"homecoming {++unique}", before);
    }

    private static Vexo_CollectItemQuest? Quest(Seat seat) =>
        seat.Game.Events.GetEvent<Vexo_DailyQuests>()?.activeQuests.FirstOrDefault(quest => quest.taskStatus != QuestStatus.Collected);

    /// <summary>Both devices may claim the same step of an event, or leave it until the next run of one of them.</summary>
    private void Climb(Seat seat)
    {
        if (dice.Next(3) > 0) return;
        var ladder = dice.Pick([.. seat.Game.Events.AllMyEventsGameObject.OfType<LadderEvent>()]);
        var before = seat.Holdings;
        if (ladder is { IsClaimReady: false, Current: { } step } && ladder.CanCollectProgress() && ladder.Timer.Period is { } period)
        {
            ladder.AddIntoCollection(step.Goal);
            var deeds = seat.Game.Game.PaidDeeds;
            var deed = PaidDeeds.OfDay(ladder.EventName, period.Start);
            earned.Add($"{deed} {deeds.TimesDone(deed)}");
        }
        if (dice.Next(2) == 0) ladder.ClaimRewards();
        Book(seat, $"a step of the {ladder.EventName}", before);
    }

    /// <summary>Rewards that are still waiting, and would wait for ever if they were lost.</summary>
    private void ClaimAll(Seat seat)
    {
        var before = seat.Holdings;
        foreach (var ladder in seat.Game.Events.AllMyEventsGameObject.OfType<LadderEvent>())
            while (ladder.ClaimRewards() is not null) ;
        var box = seat.Game.Events.GetEvent<Vexo_SecretBoxController>()!;
        for (; box.Current is not null; box.InitializeBasicEvent())
            if (box.CollectAndQuit() is null) box.GiveUp();
        Book(seat, "all that waits", before);
    }

    /// <summary>A reward of the season pass, in any order.</summary>
    private void TakeFromPass(Seat seat)
    {
        if (dice.Next(2) > 0 || seat.Game.Events.GetEvent<Vexo_VerirEduzController>() is not { } pass) return;
        var before = seat.Holdings;
        var taken = dice.Next(15) == 0 ? pass.OnSeasonPassPurchased()
            : pass.OnClaimSeasonPassReward(dice.Next(6), dice.Next(2) == 0 ? SeasonPassState.NORMAL : SeasonPassState.PURCHASED);
        if (taken is not null) Book(seat, "a reward of the season pass", before);
    }

    private void Compete(Seat seat)
    {
        foreach (var contest in seat.Game.Events.Shown.Select(shown => shown.Rules).OfType<Contest>().ToList())
        {
            var before = seat.Holdings;
            if (contest.IsOffered) contest.ActivateEvent();
            if (contest.Table is { IsTodaysData: true, Prize.Count: 0 }) contest.AddScore(dice.Next(40));
            if (contest.CollectEventRewards() is not null) Book(seat, $"prize of the {contest.GetMyName()}", before);
        }
    }

    private void OpenABox(Seat seat)
    {
        if (dice.Next(4) > 0 || seat.Game.Events.GetEvent<Vexo_SecretBoxController>() is not { IsOffered: true } box) return;
        var before = seat.Holdings;
        if (!box.OnPlayButtonClicked()) return;
        box.Begin();
        box.ClickedOnGift(dice.Next(SecretBoxData.Cloches));
        if (dice.Next(2) == 0 && box.CollectAndQuit() is null) box.GiveUp();
        Book(seat, $"secret box {++unique}", before);
    }

    /// <param name="diesAt">The game is killed after this number of writes. 0: it is not killed.</param>
    private void Connect(Seat seat, bool losesAnswer = false, int diesAt = 0, bool mayGet = true)
    {
        Tell(seat, losesAnswer ? "connects, and is cut off while it sends" : "connects");
        int? claimed = null;
        seat.Written = () =>
        {
            if (--diesAt != 0) return;
            seat.Game.DieHere();
            seat.Cable.Cut();
            claimed = claims.Count;
        };
        if (losesAnswer) seat.Cable.Writing += Cut;
        seat.Cable.Mend();
        for (var tries = 0; tries == 0 || seat.Game.Game.CloudSave.Swap.IsReady; tries++)
        {
            if (tries == MaxStarts) throw new DriveException("Another save lies ready, and the game does not start with it.");
            seat.Game.Drive("home; wait 2; home");
        }
        seat.Cable.Writing -= Cut;
        seat.Written = null;
        if (claimed is { } stored)
        {
            claims.RemoveRange(stored, claims.Count - stored);
            seat.Game.Kill().Drive("home");
            Tell(seat, "is killed meanwhile, and starts again");
        }
        BookClaims();
        if (!losesAnswer && claimed is null && mayGet) OpenAGift(seat);
        seat.Cable.Cut();

        void Cut() => seat.Cable.Cut();
    }

    /// <summary>
    /// Both devices may have claimed the same reward, at the same place in its period. Rewards without a period count on each device.
    /// </summary>
    private void Claimed(GameRoot game, RewardList rewards)
    {
        if (game.PaidDeeds.Parts is { Count: > 0 } parts)
            claims.AddRange(parts.Select(part => ($"{part.Deed} {game.PaidDeeds.TimesDone(part.Deed)}", part.Rewards)));
        else if (game.PaidDeeds.OfThisWrite() is not { } deed) claims.Add(($"{++unique}", rewards));
        else claims.Add(($"{deed} {game.PaidDeeds.TimesDone(deed)}", rewards));
    }

    /// <summary>The mark is on the server, and the coins are in the save.</summary>
    private void OpenAGift(Seat seat)
    {
        if (dice.Next(2) == 0 || seat.Game.Game.Cloud.PlayerId is not { } id || !seat.Game.Game.Cloud.IsOnline) return;
        var before = seat.Holdings;
        var coins = 7001 + ++unique;
        var gift = new Vexo_InboxMessage(now.Ticks, "Thank you!", [id]) { messageRewardData = [new(RewardTypes.Coin, coins)] };
        staff.Set(DocumentPaths.GetInboxDocument(gift.Id), gift.ToFields());
        seat.Game.Await(seat.Game.App.Find<InboxFeature>()!.Handler.MakeUserMessageRewardClaimed(gift.Id));
        Book(seat, $"gift of {coins} from the staff", before);
    }

    private void Book(Seat seat, string what, Dictionary<RewardTypes, int> before)
    {
        var brought = Stocks.ToDictionary(kind => kind, kind => seat.Count(kind) - before[kind]);
        var names = claims.Where(one => one.Rewards.Count > 0).Select(one => one.Deed);
        var amounts = brought.Where(one => one.Value != 0).Select(one => $"{one.Value} {one.Key}");
        Tell(seat, $"{what}: {string.Join(", ", amounts.Concat(names))}");
        foreach (var reward in BookClaims()) brought[reward.Key] -= reward.Value;
        if (brought.Values.Any(amount => amount != 0)) Book(what, brought);
    }

    /// <summary>
    /// The total that both have earned. A sync may restart the game, which pays for days away and for events that have ended.
    /// </summary>
    private Dictionary<RewardTypes, int> BookClaims()
    {
        var all = Stocks.ToDictionary(kind => kind, _ => 0);
        foreach (var (deed, rewards) in claims)
        {
            var brought = Stocks.ToDictionary(kind => kind, rewards.AmountOf);
            Book(deed, brought);
            foreach (var kind in Stocks) all[kind] += brought[kind];
        }
        claims.Clear();
        return all;
    }

    private void Book(string deed, Dictionary<RewardTypes, int> brought)
    {
        var (min, max) = deeds.GetValueOrDefault(deed, (brought, brought));
        deeds[deed] = (Stocks.ToDictionary(kind => kind, kind => Math.Min(min[kind], brought[kind])),
            Stocks.ToDictionary(kind => kind, kind => Math.Max(max[kind], brought[kind])));
    }

    private IEnumerable<string> Differences()
    {
        var here = seats[0].Save.GetUserData();
        var there = seats[1].Save.GetUserData();
        // The rivals of an event continue to play whenever the event is opened.
        return from row in seats[0].Save.Rows
               where row.Way is JoinWay.Stock or JoinWay.Grows || row.Record == DBKeys.Level
               let pair = (Mine: $"{here.GetValueOrDefault(row.Key)}", Its: $"{there.GetValueOrDefault(row.Key)}")
               where pair.Mine != pair.Its
               select $"The two devices differ in {row.Key}: {pair.Mine} and {pair.Its}";
    }

    private void Judge()
    {
        foreach (var difference in Differences()) Complain(difference);
        var one = seats[0];
        foreach (var kind in Stocks)
        {
            var max = start[kind] + deeds.Values.Sum(deed => deed.Max[kind]);
            // The better prize counts. Won levels are one deed together, and each device may have had the better fireworks for some of
            // them.
            var min = max - deeds.Where(deed => deed.Key.StartsWith(OfLevel))
                .Sum(deed => deed.Value.Max[kind] - deed.Value.Min[kind]);
            if (one.Count(kind) < min || one.Count(kind) > max)
                Complain($"The player has {one.Count(kind)} {kind}, and has earned {min}{(max > min ? $" to {max}" : "")}.");
        }
        foreach (var lost in earned.Except(deeds.Keys)) Complain($"Nobody has paid for {lost}.");
        findings.Count("lives on two devices");
    }

    private void Complain(string fault) =>
        findings.Add(fault, $"  {string.Join("\n  ", story)}\n"
            + $"  Again: ./play measure year {Cast} seed={seed} days={lasts} stretch={lasts} steps");

    private void Tell(Seat seat, string what)
    {
        story.Add($"{now:ddd d MMM HH:mm} {seat.Name}, "
            + $"level {seat.Game.Game.MyDB.CurrentLevel}, {seat.Count(RewardTypes.Coin)} coins: {what}");
        trace?.Invoke(story[^1]);
    }

    private static InitializerManager Rooms(Seat seat) => seat.Game.App.Find<RoomsFeature>()!.Areas;

    private sealed class Seat
    {
        public string Name { get; }

        public Cable Cable { get; }

        /// <summary>Called at each write to the store.</summary>
        public Action? Written { get; set; }

        public DrivenGame Game { get; }

        public UserData Save => Game.Game.CloudSave.UserData;

        public Dictionary<RewardTypes, int> Holdings => Stocks.ToDictionary(kind => kind, Count);

        public Seat(string name, TestCloud cloud, DateTime now, int level, int seed, Action<GameRoot, RewardList> claimed)
        {
            Name = name;
            Cable = new(cloud, isRemote: true, server: null);
            Game = new()
            {
                Seed = (ulong)seed,
                Now = now,
                Level = level,
                CloudHost = Cable,
                Features = () => [.. Features.All(), new Ear(claimed, () => Written?.Invoke())],
                Options = options => options with { AccountKey = "the same on both" },
            };
        }

        public int Count(RewardTypes kind) => Game.Game.MyDB.GetRewardData(kind);
    }

    private sealed class Ear(Action<GameRoot, RewardList> claimed, Action written) : IFeature
    {
        public void PlugInto(GameApp app)
        {
            app.Game.Rewards.Marked += (rewards, _) => claimed(app.Game, rewards);
            app.Game.Preferences.Written += written;
        }
    }
}
