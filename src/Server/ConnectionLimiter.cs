using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;

namespace Dornapel.Server;

/// <summary>
/// Limits connections and sign-ins by address, charges calls to quotas, and closes connections when the server is full.
/// </summary>
internal sealed class ConnectionLimiter(Limits limits)
{
    private const int BytesOfOneConnection = 16 << 10;
    private const double ShareOfOnePlayer = 1;

    // The runtime itself needs 200 files, and crashes if none is left when it starts a thread. The rest is for the database.
    private const int FilesOfServer = 300;
    private const int MinFilesForPlayers = 100;

    // The maximum number of file handles for connections, and for the files that are sent over them.
    private readonly int maxFiles = FilesForPlayers();

    // Strangers are callers who have not signed in. They share half of what their address may cost, so that the players there are still
    // served when a stranger sends calls without end.
    private readonly double shareOfStrangers = limits.BusyPlayersOfOneAddress / 2.0;
    private readonly Limits limits = limits;
    // By player, with no address; by address, with no player; and for the strangers at an address, with "" as the player.
    private readonly Dictionary<(string? Player, IPAddress? Address), Quota> quotas = [];
    private int connections;
    private int sockets;
    private int files;
    private long waiting;

    /// <summary>Whether new connections must wait until another has closed.</summary>
    public bool HasNoFreeFile => sockets + files >= maxFiles;

    // A tenth stays free for connections that have just been accepted or are being closed.
    private bool IsFull => connections > limits.Connections || connections + files > maxFiles / 10 * 9
        || Interlocked.Read(ref waiting) > limits.WaitingBytes;

    private readonly PartitionedRateLimiter<IPAddress> signIns = PartitionedRateLimiter.Create<IPAddress, IPAddress>(address =>
        RateLimitPartition.GetFixedWindowLimiter(
            address, _ => new() { PermitLimit = limits.SignInsOfOneAddressPerMinute, Window = TimeSpan.FromMinutes(1) }));

    public void CountSocket(int change) => Interlocked.Add(ref sockets, change);

    public void CountFile(int change) => Interlocked.Add(ref files, change);

    /// <param name="close">Closes the connection at once.</param>
    /// <returns>Null when the address has too many connections, or when this one was closed at once to make room.</returns>
    public AcceptedConnection? Accept(IPAddress address, Action close)
    {
        address = NetworkOf(address);
        AcceptedConnection connection;
        lock (quotas)
        {
            var network = QuotaOf((null, address), limits.BusyPlayersOfOneAddress);
            if (network.Connections.Count >= limits.ConnectionsOfOneAddress) return null;
            connection = new(this, address, network, QuotaOf(("", address), shareOfStrangers), close);
            connections++;
        }
        return connection.CountWaiting(BytesOfOneConnection) ? connection : null;
    }

    /// <summary>Closes the connections that have begun a message and not ended it in time.</summary>
    public void CloseLate()
    {
        List<AcceptedConnection> late;
        lock (quotas) late = [.. quotas.Values.SelectMany(quota => quota.Connections).Where(connection => connection.IsLate)];
        late.ForEach(connection => connection.Close());
    }

    /// <summary>Forgets everybody who has disconnected and owes nothing.</summary>
    public void Sweep()
    {
        lock (quotas)
        {
            foreach (var (whose, quota) in quotas.Where(each => each.Value is { Connections.Count: 0, OwesNothing: true }).ToList())
                quotas.Remove(whose);
        }
    }

    private static int FilesForPlayers()
    {
        var max = MaxOpenFiles();
        if (max - FilesOfServer >= MinFilesForPlayers) return max - FilesOfServer;
        throw new IOException(
            $"It may open only {max} files, and needs {FilesOfServer + MinFilesForPlayers}. Allow it more with ulimit -n.");
    }

    private static int MaxOpenFiles()
    {
        const string table = "/proc/self/limits", name = "Max open files";
        var lines = File.Exists(table) ? File.ReadAllLines(table) : [];
        var line = Array.Find(lines, text => text.StartsWith(name, StringComparison.Ordinal));
        var softLimit = line?[name.Length..].TrimStart().Split(' ')[0];
        return int.TryParse(softLimit, out var max) ? max : int.MaxValue;
    }

    /// <summary>
    /// Returns the address under which connections are counted. With IPv6 only its first 56 bits count, which all 256 networks of a home
    /// share. If each network counted by itself, a company with 65,536 of them could fill the server with one idle connection from each.
    /// </summary>
    private static IPAddress NetworkOf(IPAddress address) =>
        address.IsIPv4MappedToIPv6 ? address.MapToIPv4()
        : address.AddressFamily == AddressFamily.InterNetworkV6 ? new([.. address.GetAddressBytes()[..7], .. new byte[9]])
        : address;

    /// <summary>
    /// Closes the heaviest connections of this quota while it has too much waiting data, then those of the fullest quota while the server
    /// is full.
    /// </summary>
    private void MakeRoom(Quota quota)
    {
        while (quota.HasTooMuchWaiting || IsFull)
        {
            AcceptedConnection? heaviest;
            lock (quotas)
            {
                var fullest = quota.HasTooMuchWaiting ? quota : quotas.Values.MaxBy(each => each.Waiting)!;
                heaviest = fullest.Connections.MaxBy(connection => connection.Weight);
            }
            if (heaviest is null) return;
            heaviest.Close();
        }
    }

    private Quota QuotaOf((string?, IPAddress?) whose, double share)
    {
        if (!quotas.TryGetValue(whose, out var quota))
        {
            quota = new(limits, share);
            quotas[whose] = quota;
        }
        return quota;
    }

    /// <summary>An accepted connection: who pays for it, and how much data waits on it.</summary>
    internal sealed class AcceptedConnection : IDisposable
    {
        /// <summary>The quotas that pay for a call, in the order in which they must be entered.</summary>
        public IReadOnlyList<Quota> Quotas { get; private set; }

        /// <summary>
        /// The size of the waiting data: of the player, or of all strangers at the address; and of this connection alone.
        /// </summary>
        public (long OfCaller, long OfConnection) Weight => (own.Waiting, held);

        /// <summary>Whether a message has begun and not ended in time.</summary>
        public bool IsLate => Stopwatch.GetTimestamp() > Interlocked.Read(ref deadline);

        // Marks a closed connection in "held". The number is low enough to stay negative, whatever is added.
        private const long Closed = long.MinValue / 2;

        private readonly ConnectionLimiter limiter;
        private readonly IPAddress address;
        private readonly Quota network;
        private readonly Action close;
        private Quota own;
        private long deadline = long.MaxValue;
        private long held;
        private int messageBytes;

        public AcceptedConnection(ConnectionLimiter limiter, IPAddress address, Quota network, Quota strangers, Action close)
        {
            this.limiter = limiter;
            this.address = address;
            this.network = network;
            this.close = close;
            own = strangers;
            // Every player begins as a stranger, and the greeting must not wait behind the calls of all strangers.
            Quotas = [network];
            network.Connections.Add(this);
            own.Connections.Add(this);
        }

        public bool MaySignIn()
        {
            using var lease = limiter.signIns.AttemptAcquire(address);
            return lease.IsAcquired;
        }

        /// <summary>
        /// Sets who pays for the calls from now on: the player, or all strangers at the address together; in both cases, the address pays
        /// too. Staff pays only for incoming data and waiting messages.
        /// </summary>
        public void SetCaller(Caller caller)
        {
            lock (limiter.quotas)
            {
                // A connection that was closed meanwhile has left its quotas.
                var isOpen = own.Connections.Contains(this);
                if (caller.Player is { } player && isOpen)
                {
                    own.Connections.Remove(this);
                    own.CountWaiting(-held);
                    own = limiter.QuotaOf((player, null), ShareOfOnePlayer);
                    own.CountWaiting(held);
                    own.Connections.Add(this);
                }
            }
            if (caller.IsStaff) Quotas = [];
            else if (caller.Player is not null) Quotas = [own, network];
            // The first quota is for this connection alone.
            else Quotas = [new(limiter.limits, ShareOfOnePlayer), own, network];
        }

        /// <summary>Returns how long to wait before the next data is read.</summary>
        public TimeSpan PayReads(int count)
        {
            var ownWait = own.PayReads(count);
            var networkWait = network.PayReads(count);
            var wait = ownWait > networkWait ? ownWait : networkWait;
            // The time-out must not run while the server itself doesn't read.
            if (wait > TimeSpan.Zero && deadline < long.MaxValue) deadline += (long)(wait.TotalSeconds * Stopwatch.Frequency);
            return wait;
        }

        /// <summary>Counts the memory of a message that has begun, and starts its time-out.</summary>
        public void Expect(int bytes)
        {
            if (deadline == long.MaxValue) deadline = Stopwatch.GetTimestamp() + limiter.limits.SecondsToAnswer * Stopwatch.Frequency;
            CountWaiting(bytes - messageBytes);
            messageBytes = bytes;
        }

        /// <summary>Counts the memory of a complete message until it is answered.</summary>
        public void Complete(int bytes)
        {
            Expect(bytes);
            deadline = long.MaxValue;
        }

        /// <summary>
        /// Counts the data that waits on this connection, in either direction. Returns false when the connection is closed.
        /// </summary>
        public bool CountWaiting(long change)
        {
            if (Interlocked.Add(ref held, change) < 0) return false;
            Count(change);
            if (change > 0 && (own.HasTooMuchWaiting || limiter.IsFull)) limiter.MakeRoom(own);
            return Interlocked.Read(ref held) >= 0;
        }

        public void Close()
        {
            if (Leave()) close();
        }

        public void Dispose() => Leave();

        /// <summary>Releases everything that the connection holds. Returns false if that was done before.</summary>
        private bool Leave()
        {
            lock (limiter.quotas)
            {
                if (!network.Connections.Remove(this)) return false;
                own.Connections.Remove(this);
                limiter.connections--;
                var released = Interlocked.Exchange(ref held, Closed);
                Count(-released);
                return true;
            }
        }

        private void Count(long change)
        {
            own.CountWaiting(change);
            network.CountWaiting(change);
            Interlocked.Add(ref limiter.waiting, change);
        }
    }
}
