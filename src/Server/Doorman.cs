using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;

namespace Dornapel.Server;

/// <summary>Counts connections and sign-ins by where they come from, keeps the purses, and sees to it that there is room.</summary>
internal sealed class Doorman(Limits limits)
{
    private const int BytesOfOneLink = 16 << 10;

    // The runtime holds 200 itself, and ends when it finds none to start a thread with. The rest is for the database.
    private const int FilesOfServer = 300;
    private const int MinFilesForPlayers = 100;

    // Connections, and what is handed out over them.
    private readonly int maxFiles = FilesForPlayers();

    // Half of what an address has, so that whoever has signed in there is served when a stranger beside him asks without end.
    private readonly double shareOfStrangers = limits.BusyPlayersOfOneAddress / 2.0;
    private readonly Limits limits = limits;
    private readonly Dictionary<(string? Player, IPAddress? Address), Purse> purses = [];
    private int inside;
    private int sockets;
    private int files;
    private long waiting;

    /// <summary>The next connection has to wait outside until another has gone.</summary>
    public bool IsCrowded => sockets + files >= maxFiles;

    // A tenth is for those who have just come in, and those who are on their way out.
    private bool IsFull => inside > limits.Connections || inside + files > maxFiles / 10 * 9
        || Interlocked.Read(ref waiting) > limits.WaitingBytes;

    private readonly PartitionedRateLimiter<IPAddress> signIns = PartitionedRateLimiter.Create<IPAddress, IPAddress>(address =>
        RateLimitPartition.GetFixedWindowLimiter(
            address, _ => new() { PermitLimit = limits.SignInsOfOneAddressPerMinute, Window = TimeSpan.FromMinutes(1) }));

    public void CountSocket(int more) => Interlocked.Add(ref sockets, more);

    public void CountFile(int more) => Interlocked.Add(ref files, more);

    /// <param name="hangUp">Ends the connection at once.</param>
    /// <returns>Null when too many have come from there.</returns>
    public Pass? Admit(IPAddress address, Action hangUp)
    {
        address = Household(address);
        Pass pass;
        lock (purses)
        {
            var household = Open((null, address), limits.BusyPlayersOfOneAddress);
            if (household.Links.Count >= limits.ConnectionsOfOneAddress) return null;
            pass = new(this, address, household, Open(("", address), shareOfStrangers), hangUp);
            inside++;
        }
        return pass.Hold(BytesOfOneLink) ? pass : null;
    }

    /// <summary>Hangs up on those who have begun to say something and don't end it.</summary>
    public void EndLate()
    {
        List<Pass> late;
        lock (purses) late = [.. purses.Values.SelectMany(purse => purse.Links).Where(pass => pass.IsLate)];
        late.ForEach(pass => pass.HangUp());
    }

    /// <summary>Forgets who has gone and owes nothing.</summary>
    public void Sweep()
    {
        lock (purses)
        {
            foreach (var (whose, purse) in purses.Where(each => each.Value is { Links.Count: 0, IsFull: true }).ToList())
                purses.Remove(whose);
        }
    }

    private static int FilesForPlayers()
    {
        var max = MaxOpenFiles();
        return max - FilesOfServer >= MinFilesForPlayers ? max - FilesOfServer : throw new IOException(
            $"It may open only {max} files, and needs {FilesOfServer + MinFilesForPlayers}. Allow it more with ulimit -n.");
    }

    private static int MaxOpenFiles()
    {
        const string table = "/proc/self/limits", name = "Max open files";
        var lines = File.Exists(table) ? File.ReadAllLines(table) : [];
        var limit = Array.Find(lines, line => line.StartsWith(name, StringComparison.Ordinal))?[name.Length..].TrimStart().Split(' ')[0];
        return int.TryParse(limit, out var most) ? most : int.MaxValue;
    }

    /// <summary>
    /// With IPv6 a home has 256 networks of its own, and a firm or whoever asks for it 65,536: if each counted by itself, one quiet
    /// connection from each would fill the server, and whoever says more than they do would lose his.
    /// </summary>
    private static IPAddress Household(IPAddress address) =>
        address.IsIPv4MappedToIPv6 ? address.MapToIPv4()
        : address.AddressFamily == AddressFamily.InterNetworkV6 ? new([.. address.GetAddressBytes()[..7], .. new byte[9]])
        : address;

    /// <summary>Of all addresses the one where most waits loses a link; and there, whoever holds most.</summary>
    private void MakeRoom(Purse purse)
    {
        while (purse.KeepsTooMuch || IsFull)
        {
            Pass? heaviest;
            lock (purses)
            {
                var fullest = purse.KeepsTooMuch ? purse : purses.Values.MaxBy(each => each.Waiting)!;
                heaviest = fullest.Links.MaxBy(pass => pass.Weight);
            }
            if (heaviest is null) return;
            heaviest.HangUp();
        }
    }

    private Purse Open((string?, IPAddress?) whose, double share) =>
        purses.TryGetValue(whose, out var purse) ? purse : purses[whose] = new(limits, share);

    /// <summary>Lets one connection in, knows who pays for it, and counts what waits on it.</summary>
    internal sealed class Pass : IDisposable
    {
        /// <summary>Who pays for a call, in the order in which they must be asked.</summary>
        public IReadOnlyList<Purse> Purses { get; private set; }

        /// <summary>What the player holds on all of his links, or all strangers of his address; and what he holds on this one.</summary>
        public (long, long) Weight => (own.Waiting, held);

        /// <summary>Something has begun to come and doesn't end.</summary>
        public bool IsLate => Stopwatch.GetTimestamp() > Interlocked.Read(ref due);

        // So far below zero that nothing can be added to it.
        private const long Lost = long.MinValue / 2;

        private readonly Doorman doorman;
        private readonly IPAddress address;
        private readonly Purse household;
        private readonly Action hangUp;
        private Purse own;
        private long due = long.MaxValue;
        private long held;
        private int received;

        public Pass(Doorman doorman, IPAddress address, Purse household, Purse strangers, Action hangUp)
        {
            this.doorman = doorman;
            this.address = address;
            this.household = household;
            this.hangUp = hangUp;
            own = strangers;
            // A player comes as a stranger, and his greeting must not wait behind all that strangers ask.
            Purses = [household];
            household.Links.Add(this);
            own.Links.Add(this);
        }

        public bool MaySignIn()
        {
            using var lease = doorman.signIns.AttemptAcquire(address);
            return lease.IsAcquired;
        }

        /// <summary>
        /// From now on it is known who pays for a call: a player and his address; who has not signed in, all such strangers there, and the
        /// address. The greeting before it was paid for by the address alone, and the calls of staff cost nothing. For all that comes in,
        /// call or not, and for the room that waiting takes, the player pays or those strangers, and the address.
        /// </summary>
        public void Know(Caller caller)
        {
            lock (doorman.purses)
            {
                if (caller.Player is { } player && own.Links.Remove(this))
                {
                    own.CountWaiting(-held);
                    own = doorman.Open((player, null), share: 1);
                    own.CountWaiting(held);
                    own.Links.Add(this);
                }
            }
            Purses = caller.IsStaff ? [] : caller.Player is null ? [new(doorman.limits, share: 1), own, household] : [own, household];
        }

        /// <summary>Answers how long to wait before so much more is read.</summary>
        public TimeSpan PayReadings(int count)
        {
            var mine = own.PayReadings(count);
            var all = household.PayReadings(count);
            var wait = mine > all ? mine : all;
            // It is no fault of whoever speaks when the server itself doesn't read on.
            if (wait > TimeSpan.Zero && due < long.MaxValue) due += (long)(wait.TotalSeconds * Stopwatch.Frequency);
            return wait;
        }

        /// <summary>So much room is taken by what has begun to come, and must end in time.</summary>
        public void Expect(int bytes)
        {
            if (due == long.MaxValue) due = Stopwatch.GetTimestamp() + doorman.limits.SecondsToAnswer * Stopwatch.Frequency;
            Hold(bytes - received);
            received = bytes;
        }

        /// <summary>So much room is taken by what has come, until it is answered.</summary>
        public void Keep(int bytes)
        {
            Expect(bytes);
            due = long.MaxValue;
        }

        /// <summary>Counts what waits on this link, in either direction. False when the link is lost.</summary>
        public bool Hold(long more)
        {
            if (Interlocked.Add(ref held, more) < 0) return false;
            Count(more);
            if (more > 0 && (own.KeepsTooMuch || doorman.IsFull)) doorman.MakeRoom(own);
            return Interlocked.Read(ref held) >= 0;
        }

        public void HangUp()
        {
            if (Leave()) hangUp();
        }

        public void Dispose() => Leave();

        /// <summary>What he holds is free from now on. False when he had left already.</summary>
        private bool Leave()
        {
            lock (doorman.purses)
            {
                if (!household.Links.Remove(this)) return false;
                own.Links.Remove(this);
                doorman.inside--;
                Count(-Interlocked.Exchange(ref held, Lost));
                return true;
            }
        }

        private void Count(long more)
        {
            own.CountWaiting(more);
            household.CountWaiting(more);
            Interlocked.Add(ref doorman.waiting, more);
        }
    }
}
