using System.Text.RegularExpressions;
using Dornapel.Game;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Chance;
using Dornapel.Platform.Online;
using Dornapel.Platform.Storage;
using Dornapel.Tests.Server;

namespace Dornapel.Tests.Year;

/// <summary>
/// The days of a single simulated player, or of a team with one player of each <see cref="Temper"/>. The same seed gives the same days.
/// </summary>
internal sealed partial class World : IDisposable
{
    public const string Team = "Team";

    public static IEnumerable<string> Casts => Enum.GetNames<Temper>().Append(Team);

    public Findings Findings { get; }

    public ICloudHost Cloud { get; }

    /// <summary>Null if the documents are stored in the same program.</summary>
    public TestServer? Server { get; }

    public bool IsTeam => cast == Team;

    public List<Player> Players { get; } = [];

    public int Day { get; private set; }

    /// <summary>The number of sessions: at most one a day for each player.</summary>
    public int PlayedSessions { get; private set; }

    public DateTime Now => activeDevice?.Now is { } later && later > reachedTime ? later : reachedTime;

    /// <summary>The average number of days played until a device's clock goes wrong.</summary>
    public int DaysPerJump { get; init; } = 20;

    /// <summary>Called at every step.</summary>
    public Action<string>? Trace { get; init; }

    /// <summary>The command that repeats this run, and prints every step on the way.</summary>
    public string Recipe => $"./play measure year {cast} seed={seed} level={level} days={Day} jump={DaysPerJump} steps";

    /// <summary>The names of all tasks in the rooms.</summary>
    public HashSet<string> Tasks { get; } =
    [
        .. from file in Directory.GetFiles(Path.Combine(AssetFolder.Find(), "art", "home"), "tasks.json", SearchOption.AllDirectories)
           from task in TaskName().Matches(File.ReadAllText(file))
           select task.Groups[1].Value,
    ];

    /// <summary>The server's usual limits would refuse these players, because the calls of a whole year arrive within minutes.</summary>
    private static readonly Dornapel.Server.Limits FastLimits =
        new() { CallsPerSecond = 1_000_000, SignInsOfOneAddressPerMinute = 10_000, SecondsToAnswer = 600 };

    private readonly string cast;
    private readonly int seed;
    private readonly int level;
    private readonly Dice dice;
    private readonly Visitor staff;
    private readonly DateTime firstDay;
    private DateTime reachedTime;
    private Device? activeDevice;
    private int addedMembers;
    private int sentGifts;

    /// <param name="cast">One of <see cref="Casts"/>.</param>
    /// <param name="level">The level at which the players begin.</param>
    /// <param name="hasServer">Whether a team plays over the network, which takes real time.</param>
    public World(string cast, int seed, int level, Findings findings, bool hasServer = false)
    {
        this.cast = cast;
        this.seed = seed;
        this.level = level;
        Findings = findings;
        dice = new((ulong)seed, cast);
        firstDay = GameOptions.FirstDayOfTests.Date.AddDays(dice.Next(4 * 365));
        reachedTime = firstDay;
        if (IsTeam && hasServer) Server = new(new() { Limits = FastLimits }, new MemoryStore(), () => Now);
        // A single player's documents are on their own device, with that device's clock.
        Cloud = Server?.Host ?? (ICloudHost)new TestCloud(() => IsTeam ? Now : activeDevice?.DeviceTime ?? reachedTime);
        staff = new(Cloud, TestCloud.StaffKey);
        foreach (var temper in IsTeam ? Enum.GetValues<Temper>() : [Enum.Parse<Temper>(cast)])
        {
            var device = new Device(temper.ToString(), this, dice.Split(), level, hasWeb: temper != Temper.Casual);
            Players.Add(new(temper, device, this, dice.Split()));
        }
    }

    public void LiveADay()
    {
        var morning = firstDay.AddDays(Day);
        Day++;

        // Now and then a player plays through midnight.
        var sittings = Players.Where(player => player.ComesToday())
            .Select(player => (player, Hour: dice.Next(6) == 0 ? dice.Between(23.96, 24) : dice.Between(0, 24))).ToList();
        foreach (var (player, hour) in sittings.OrderBy(one => one.Hour))
        {
            if (morning.AddHours(hour) > reachedTime) reachedTime = morning.AddHours(hour);
            activeDevice = player.Device;
            PlayedSessions++;
            player.Device.PlaySession(reachedTime, player.Play);
            while (Server?.Errors.TryDequeue(out var error) == true) player.Device.Complain($"The server says: {error}");
            reachedTime = Now;
            activeDevice = null;
        }
    }

    public TeamDetail? TeamToJoin() => staff.Find(new(DocumentPaths.GetLBTeamPath))
        .Select(team => new TeamDetail(team)).Where(team => !team.IsPrivate).MaxBy(team => team.Member);

    /// <summary>Fills a team with the members that its events require. They never play.</summary>
    public void Fill(string id)
    {
        const int requiredMembers = 10;
        if (staff.Read(DocumentPaths.GetLBTeamData(id)) is not { } stored) return;
        var team = new TeamDetail(stored);
        if (team.Member >= requiredMembers) return;
        var ids = Enumerable.Range(addedMembers + 1, requiredMembers - team.Member).Select(number => $"m{number}").ToList();
        addedMembers += ids.Count;
        team.TeamUserIDs = string.Join(',', team.MemberIds.Concat(ids));
        team.Member = requiredMembers;
        staff.Commit(
        [
            Write.Set(DocumentPaths.GetLBTeamData(id), team.ToDictionary()),
            .. from member in ids
               let record = new LBUserDetail { ID = member, DisplayName = $"Cook {member}", TeamID = id }
               select Write.Set(DocumentPaths.GetLBUserData(member), record.ToDictionary()),
        ]);
    }

    /// <summary>Puts coins into a player's inbox, and returns their number, which no other reward has.</summary>
    public int SendAGift(string player)
    {
        // Other rewards never have an odd number of coins above 7000.
        var coins = 7001 + 2 * sentGifts;
        sentGifts++;
        var gift = new Vexo_InboxMessage(Now.Ticks, "Thank you!", [player]) { messageRewardData = [new(RewardTypes.Coin, coins)] };
        staff.Set(DocumentPaths.GetInboxDocument(gift.Id), gift.ToFields());
        return coins;
    }

    /// <summary>The content of the document whose write was refused.</summary>
    public string DocumentNamedIn(string refusal) =>
        refusal.Split(' ').FirstOrDefault(DocumentPath.IsDocument) is { } path ? $"{staff.Read(path)?.ToFields().ToJson()}" : "";

    public void Dispose()
    {
        foreach (var device in Players.Select(player => player.Device))
        {
            foreach (var (payer, _) in device.Ledger.Paid) Findings.Count($"paid by {payer}");
            device.Dispose();
        }
        staff.Dispose();
        Server?.Dispose();
    }

    [GeneratedRegex("\"taskName\": \"([^\"]+)\"")]
    private static partial Regex TaskName();
}
