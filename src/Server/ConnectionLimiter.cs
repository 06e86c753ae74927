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
    private const double OnePlayer = 1;

    // The server needs 100 files for its database and 200 for the runtime, which crashes if none is left when it starts a thread.
    private const int FilesOfServer = 300;
    private const int MinFilesForPlayers = 100;

    // The maximum number of file handles for connections, and for the files that are sent over them.
    private readonly int maxFiles = FilesForPlayers();

    // Strangers are callers who have not signed in. Those at one address can use only half of its quota. The rest is for the players there.
    private readonly double busyStrangersOfOneAddress = limits.BusyPlayersOfOneAddress / 2.0;
    private readonly Limits limits = limits;
    // The keys are (player, null), (null, address), and ("", address) for all strangers at an address.
    private readonly Dictionary<(string? Player, IPAddress? Address), Quota> quotas = [];
    private int connections;
    // Also counts the sockets of connections that are still being accepted or closed.
    private int sockets;
    private int files;
    private long waitingBytes;

    /// <summary>Whether new connections must wait until another has closed.</summary>
    public bool HasNoFreeFile => sockets + files >= maxFiles;

    // A tenth of the files stays free for connections that have just been accepted or are being closed.
    private bool IsFull => connections > limits.Connections || connections + files > maxFiles / 10 * 9
        || Interlocked.Read(ref waitingBytes) > limits.WaitingBytes;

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
            var addressQuota = QuotaOf((null, address), limits.BusyPlayersOfOneAddress);
            if (addressQuota.Connections.Count >= limits.ConnectionsOfOneAddress) return null;
            connection = new(this, address, addressQuota, QuotaOf(("", address), busyStrangersOfOneAddress), close);
            connections++;
        }
        var isOpen = connection.AddWaitingBytes(BytesOfOneConnection);
        return isOpen ? connection : null;
    }

    /// <summary>Closes the connections that have begun a message and not ended it in time.</summary>
    public void CloseLateConnections()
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
    /// Returns the address under which connections are counted. Of an IPv6 address, only the first 56 bits count, because a single home can
    /// use all addresses that begin with them.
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

    private Quota QuotaOf((string?, IPAddress?) whose, double players)
    {
        if (!quotas.TryGetValue(whose, out var quota))
        {
            quota = new(limits, players);
            quotas[whose] = quota;
        }
        return quota;
    }

    /// <summary>An accepted connection: who pays for it, and how much data waits on it.</summary>
    internal sealed class AcceptedConnection : IDisposable
    {
        /// <summary>The quotas that pay for a call, in the order in which they must be entered.</summary>
        public IReadOnlyList<Quota> Quotas { get; private set; }

        /// <summary>The sizes of the waiting data. All strangers at an address count as one caller.</summary>
        public (long OfCaller, long OfConnection) Weight => (callerQuota.Waiting, waitingBytes);

        /// <summary>Whether a message has begun and not ended in time.</summary>
        public bool IsLate => Stopwatch.GetTimestamp() > Interlocked.Read(ref deadline);

        // Marks a closed connection in "waitingBytes". The number is low enough to stay negative, whatever is added.
        private const long Closed = long.MinValue / 2;

        private readonly ConnectionLimiter limiter;
        private readonly IPAddress address;
        private readonly Quota addressQuota;
        private readonly Action close;
        private Quota callerQuota;
        private long deadline = long.MaxValue;
        private long waitingBytes;
        private int messageBytes;

        public AcceptedConnection(ConnectionLimiter limiter, IPAddress address, Quota addressQuota, Quota strangers, Action close)
        {
            this.limiter = limiter;
            this.address = address;
            this.addressQuota = addressQuota;
            this.close = close;
            callerQuota = strangers;
            // Every player begins as a stranger, and the greeting must not wait behind the calls of all strangers.
            Quotas = [addressQuota];
            addressQuota.Connections.Add(this);
            callerQuota.Connections.Add(this);
        }

        public bool TryCountSignIn()
        {
            using var lease = limiter.signIns.AttemptAcquire(address);
            return lease.IsAcquired;
        }

        /// <summary>
        /// Sets who pays for the calls from now on: the player or the strangers, and also the address. Staff pays only for incoming data
        /// and waiting messages, not for calls.
        /// </summary>
        public void SetCaller(Caller caller)
        {
            lock (limiter.quotas)
            {
                // A connection that was closed meanwhile has left its quotas.
                var isOpen = callerQuota.Connections.Contains(this);
                if (caller.Player is { } player && isOpen)
                {
                    callerQuota.Connections.Remove(this);
                    callerQuota.AddWaitingBytes(-waitingBytes);
                    callerQuota = limiter.QuotaOf((player, null), OnePlayer);
                    callerQuota.AddWaitingBytes(waitingBytes);
                    callerQuota.Connections.Add(this);
                }
            }
            if (caller.IsStaff) Quotas = [];
            else if (caller.Player is not null) Quotas = [callerQuota, addressQuota];
            // Each stranger's connection also has a quota for itself.
            else Quotas = [new(limiter.limits, OnePlayer), callerQuota, addressQuota];
        }

        /// <summary>Returns how long to wait before the next data is read.</summary>
        public TimeSpan PayReads(int count)
        {
            var callerWait = callerQuota.PayReads(count);
            var addressWait = addressQuota.PayReads(count);
            var wait = callerWait > addressWait ? callerWait : addressWait;
            // The time-out must not run while the server itself doesn't read.
            if (wait > TimeSpan.Zero && deadline < long.MaxValue) deadline += (long)(wait.TotalSeconds * Stopwatch.Frequency);
            return wait;
        }

        /// <summary>Counts the memory of a message that has begun, and starts its time-out.</summary>
        public void Expect(int bytes)
        {
            if (deadline == long.MaxValue) deadline = Stopwatch.GetTimestamp() + limiter.limits.SecondsToAnswer * Stopwatch.Frequency;
            AddWaitingBytes(bytes - messageBytes);
            messageBytes = bytes;
        }

        /// <summary>Ends the time-out of a complete message, and counts its memory. Called again with 0 after the answer.</summary>
        public void Complete(int bytes)
        {
            Expect(bytes);
            deadline = long.MaxValue;
        }

        /// <summary>
        /// Changes the size of the incoming and outgoing data that waits on this connection. Returns false if the connection is closed.
        /// </summary>
        public bool AddWaitingBytes(long change)
        {
            if (Interlocked.Add(ref waitingBytes, change) < 0) return false;
            AddToTotals(change);
            if (change > 0 && (callerQuota.HasTooMuchWaiting || limiter.IsFull)) limiter.MakeRoom(callerQuota);
            return Interlocked.Read(ref waitingBytes) >= 0;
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
                if (!addressQuota.Connections.Remove(this)) return false;
                callerQuota.Connections.Remove(this);
                limiter.connections--;
                var released = Interlocked.Exchange(ref waitingBytes, Closed);
                AddToTotals(-released);
                return true;
            }
        }

        private void AddToTotals(long change)
        {
            callerQuota.AddWaitingBytes(change);
            addressQuota.AddWaitingBytes(change);
            Interlocked.Add(ref limiter.waitingBytes, change);
        }
    }
}
