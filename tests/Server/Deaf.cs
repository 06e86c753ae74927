using Dornapel.Platform.Online;

namespace Dornapel.Tests.Server;

/// <summary>For a link of which only the answers matter.</summary>
internal sealed class Deaf : ILinkWatcher
{
    public void Connected(Reply greeting, bool isAgain) { }

    public void Lost() { }

    public void Hear(Reply news) { }
}
