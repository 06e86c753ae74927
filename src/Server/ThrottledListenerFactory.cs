/*
 * Wraps the socket transport's listeners, so that each accept first asks the limiter for room and
 * then reports the new socket to it.
 */
using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

namespace Dornapel.Server;

/// <summary>
/// Accepts a connection only while a file handle is free. Without this, a burst of connections could use up all handles before the
/// server refuses any.
/// </summary>
internal sealed class ThrottledListenerFactory(SocketTransportFactory sockets, ConnectionLimiter limiter) : IConnectionListenerFactory
{
    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancellationToken = default) =>
        new ThrottledListener(await sockets.BindAsync(endpoint, cancellationToken), limiter);

    private sealed class ThrottledListener(IConnectionListener inner, ConnectionLimiter limiter) : IConnectionListener
    {
        public EndPoint EndPoint => inner.EndPoint;

        private static readonly TimeSpan PollInterval = TimeSpan.FromMilliseconds(10);

        /// <summary>
        /// Lets a waiting accept end once the listener is unbound, even if no file ever gets free.
        /// </summary>
        private bool isClosed;

        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancellationToken = default)
        {
            while (limiter.HasNoFreeFile && !isClosed) await Task.Delay(PollInterval, TimeProvider.System, cancellationToken);
            var connection = await inner.AcceptAsync(cancellationToken);
            // Null means that the inner listener has ended, so there is no socket to count.
            if (connection is not null) limiter.CountSocket(change: 1);
            return connection;
        }

        public ValueTask UnbindAsync(CancellationToken cancellationToken = default)
        {
            // Set before the inner listener is unbound, so a throttled accept leaves its loop at
            // the next poll, after about 10 milliseconds, and gets the inner listener's answer.
            isClosed = true;
            return inner.UnbindAsync(cancellationToken);
        }

        public ValueTask DisposeAsync() => inner.DisposeAsync();
    }
}
