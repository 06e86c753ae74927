using System.Net;
using System.Net.Sockets;
using System.Threading.RateLimiting;

namespace Dornapel.Server;

/// <summary>Counts connections and sign-ins by where they come from.</summary>
internal sealed class Doorman(Limits limits)
{
    public int Inside { get; private set; }

    private readonly Dictionary<IPAddress, int> counts = [];

    private readonly PartitionedRateLimiter<IPAddress> signIns = PartitionedRateLimiter.Create<IPAddress, IPAddress>(address =>
        RateLimitPartition.GetFixedWindowLimiter(
            address, _ => new() { PermitLimit = limits.SignInsOfOneAddressPerMinute, Window = TimeSpan.FromMinutes(1) }));

    /// <summary>Null when there is no room.</summary>
    public Pass? Admit(IPAddress address)
    {
        address = Household(address);
        lock (counts)
        {
            if (Inside >= limits.Connections || counts.GetValueOrDefault(address) >= limits.ConnectionsOfOneAddress) return null;
            Count(address, 1);
        }
        return new(this, address);
    }

    /// <summary>With IPv6 everybody has a whole network of addresses.</summary>
    private static IPAddress Household(IPAddress address) =>
        address.IsIPv4MappedToIPv6 ? address.MapToIPv4()
        : address.AddressFamily == AddressFamily.InterNetworkV6 ? new([.. address.GetAddressBytes()[..8], .. new byte[8]])
        : address;

    private void Count(IPAddress address, int more)
    {
        lock (counts)
        {
            Inside += more;
            if ((counts[address] = counts.GetValueOrDefault(address) + more) == 0) counts.Remove(address);
        }
    }

    internal sealed class Pass(Doorman doorman, IPAddress address) : IDisposable
    {
        public bool MaySignIn()
        {
            using var lease = doorman.signIns.AttemptAcquire(address);
            return lease.IsAcquired;
        }

        public void Dispose() => doorman.Count(address, -1);
    }
}
