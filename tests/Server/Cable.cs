/*
 * Relays TCP between a game and a server, so that a test can cut the line or drop the answers. The
 * constructor starts Carry, which accepts each connection of the game at Address, opens one to the
 * server and runs a Copy in each direction. The lock on ends guards the open pairs and IsCut
 * together.
 */
using System.Net;
using System.Net.Sockets;

namespace Dornapel.Tests.Server;

/// <summary>A connection between a game and a server, which a test can disturb and cut.</summary>
internal sealed class Cable : IDisposable
{
    public Uri Address => new($"http://{listener.LocalEndpoint}/");

    /// <summary>Whether the game gets no answers, although its calls reach the server.</summary>
    public bool SwallowsAnswers { get; set; }

    /// <summary>Raised when something that the server has sent is swallowed.</summary>
    public event Action? Swallowed;

    public bool IsCut
    {
        get;
        set
        {
            // Carry checks IsCut under the same lock, so no pair can be added unnoticed during a
            // cut and stay open.
            lock (ends)
            {
                field = value;
                ends.ForEach(end => end.Dispose());
                ends.Clear();
            }
        }
    }

    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly List<TcpClient> ends = [];

    public Cable(Uri server)
    {
        listener.Start();
        _ = Carry(server);
    }

    public void Dispose()
    {
        // Accepting stops before the cut, so no new connection follows it.
        listener.Dispose();
        IsCut = true;
    }

    private async Task Carry(Uri server)
    {
        while (true)
        {
            var gameEnd = await listener.AcceptTcpClientAsync();
            lock (ends)
            {
                if (IsCut)
                {
                    gameEnd.Dispose();
                    continue;
                }
                var serverEnd = new TcpClient(server.Host, server.Port) { NoDelay = true };
                gameEnd.NoDelay = true;
                ends.AddRange(gameEnd, serverEnd);
                _ = Copy(gameEnd.GetStream(), serverEnd.GetStream(), passes: () => true);
                _ = Copy(serverEnd.GetStream(), gameEnd.GetStream(), passes: () => !SwallowsAnswers);
            }
        }
    }

    private async Task Copy(Stream from, Stream to, Func<bool> passes)
    {
        var bytes = new byte[8192];
        int count;
        while ((count = await from.ReadAsync(bytes)) > 0)
        {
            // Swallowed bytes have been read all the same, so the server isn't held up by a full
            // connection.
            if (passes()) await to.WriteAsync(bytes.AsMemory(0, count));
            else Swallowed?.Invoke();
        }
    }
}
