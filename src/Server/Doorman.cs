using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;

namespace Dornapel.Server;

/// <summary>Counts connections and sign-ins by where they come from, and keeps the purses.</summary>
internal sealed class Doorman(Limits limits)
{
    /// <summary>Some files stay free for the documents and for what is handed out: a server that can open none more is lost.</summary>
    public int MostConnections { get; } = Math.Min(limits.Connections, MostOpenFiles() / 10 * 9);

    // Half of what an address has, so that whoever has signed in there is served when a stranger beside him asks without end.
    private readonly double shareOfStrangers = limits.BusyPlayersOfOneAddress / 2.0;
    private readonly Limits limits = limits;
    private readonly Dictionary<(string? Player, IPAddress? Address), Purse> purses = [];
    private int inside;

    private readonly PartitionedRateLimiter<IPAddress> signIns = PartitionedRateLimiter.Create<IPAddress, IPAddress>(address =>
        RateLimitPartition.GetFixedWindowLimiter(
            address, _ => new() { PermitLimit = limits.SignInsOfOneAddressPerMinute, Window = TimeSpan.FromMinutes(1) }));

    /// <summary>Null when there is no room.</summary>
    public Pass? Admit(IPAddress address)
    {
        address = Household(address);
        lock (purses)
        {
            var household = Open((null, address), limits.BusyPlayersOfOneAddress);
            if (inside < MostConnections && household.Links <= limits.ConnectionsOfOneAddress)
            {
                inside++;
                return new(this, address, household);
            }
            household.Links--;
            return null;
        }
    }

    /// <summary>Forgets who has gone and owes nothing.</summary>
    public void Sweep()
    {
        lock (purses)
        {
            foreach (var (whose, purse) in purses.Where(each => each.Value is { Links: 0, IsFull: true }).ToList()) purses.Remove(whose);
        }
    }

    private static int MostOpenFiles()
    {
        const string table = "/proc/self/limits", name = "Max open files";
        var lines = File.Exists(table) ? File.ReadAllLines(table) : [];
        var limit = Array.Find(lines, line => line.StartsWith(name, StringComparison.Ordinal))?[name.Length..].TrimStart().Split(' ')[0];
        return int.TryParse(limit, out var most) ? most : int.MaxValue;
    }

    /// <summary>With IPv6 everybody has a whole network of addresses.</summary>
    private static IPAddress Household(IPAddress address) =>
        address.IsIPv4MappedToIPv6 ? address.MapToIPv4()
        : address.AddressFamily == AddressFamily.InterNetworkV6 ? new([.. address.GetAddressBytes()[..8], .. new byte[8]])
        : address;

    private Purse Open((string?, IPAddress?) whose, double share)
    {
        lock (purses)
        {
            if (!purses.TryGetValue(whose, out var purse)) purses[whose] = purse = new(limits, share);
            purse.Links++;
            return purse;
        }
    }

    /// <summary>Lets one connection in, and knows who pays for it.</summary>
    internal sealed class Pass(Doorman doorman, IPAddress address, Purse household) : IDisposable
    {
        /// <summary>In the order in which they must be asked.</summary>
        public IReadOnlyList<Purse> Purses { get; private set; } = [household];

        public bool MaySignIn()
        {
            using var lease = doorman.signIns.AttemptAcquire(address);
            return lease.IsAcquired;
        }

        /// <param name="player">Null for somebody who has not signed in.</param>
        public void Know(string? player) => Purses = player is not null
            ? [doorman.Open((player, null), share: 1), household]
            : [new(doorman.limits, share: 1), doorman.Open(("", address), doorman.shareOfStrangers), household];

        public void Dispose()
        {
            lock (doorman.purses)
            {
                doorman.inside--;
                foreach (var purse in Purses) purse.Links--;
            }
        }
    }
}
