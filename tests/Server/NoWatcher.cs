using Dornapel.Platform.Online;

namespace Dornapel.Tests.Server;

/// <summary>Ignores all news, for a connection of which only the answers matter.</summary>
internal sealed class NoWatcher : ICloudEvents
{
    public void Connected(Reply greeting, bool isAgain) { }

    public void Lost() { }

    public void Hear(Reply news) { }
}
