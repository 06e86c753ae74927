using System.Net;
using System.Net.Sockets;

namespace Dornapel.Tests.Server;

/// <summary>A connection between a game and a server that can fail.</summary>
internal sealed class Cable : IDisposable
{
    public Uri Address => new($"http://{listener.LocalEndpoint}/");

    /// <summary>Calls arrive, and their answers don't.</summary>
    public bool SwallowsAnswers { get; set; }

    /// <summary>Raised when news from the server did not get through.</summary>
    public event Action? Swallowed;

    public bool IsCut
    {
        get;
        set
        {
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
        listener.Dispose();
        IsCut = true;
    }

    private async Task Carry(Uri server)
    {
        while (true)
        {
            var game = await listener.AcceptTcpClientAsync();
            lock (ends)
            {
                if (IsCut)
                {
                    game.Dispose();
                    continue;
                }
                var far = new TcpClient(server.Host, server.Port) { NoDelay = true };
                game.NoDelay = true;
                ends.AddRange(game, far);
                _ = Copy(game.GetStream(), far.GetStream(), () => true);
                _ = Copy(far.GetStream(), game.GetStream(), () => !SwallowsAnswers);
            }
        }
    }

    private async Task Copy(Stream from, Stream to, Func<bool> passes)
    {
        var bytes = new byte[8192];
        int count;
        while ((count = await from.ReadAsync(bytes)) > 0)
        {
            if (passes()) await to.WriteAsync(bytes.AsMemory(0, count));
            else Swallowed?.Invoke();
        }
    }
}
