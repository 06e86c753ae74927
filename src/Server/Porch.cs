using System.Net;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;

namespace Dornapel.Server;

/// <summary>
/// Lets connections in only while there are files for them. Left to itself, the web server takes a burst in faster than the doorman can
/// turn anybody away.
/// </summary>
internal sealed class Porch(SocketTransportFactory sockets, Doorman doorman) : IConnectionListenerFactory
{
    public async ValueTask<IConnectionListener> BindAsync(EndPoint endpoint, CancellationToken cancellationToken = default) =>
        new Door(await sockets.BindAsync(endpoint, cancellationToken), doorman);

    private sealed class Door(IConnectionListener outside, Doorman doorman) : IConnectionListener
    {
        public EndPoint EndPoint => outside.EndPoint;

        private static readonly TimeSpan BetweenLooks = TimeSpan.FromMilliseconds(10);

        private bool isClosed;

        public async ValueTask<ConnectionContext?> AcceptAsync(CancellationToken cancellationToken = default)
        {
            while (doorman.IsCrowded && !isClosed) await Task.Delay(BetweenLooks, TimeProvider.System, cancellationToken);
            var connection = await outside.AcceptAsync(cancellationToken);
            if (connection is not null) doorman.CountSocket(1);
            return connection;
        }

        public ValueTask UnbindAsync(CancellationToken cancellationToken = default)
        {
            isClosed = true;
            return outside.UnbindAsync(cancellationToken);
        }

        public ValueTask DisposeAsync() => outside.DisposeAsync();
    }
}
