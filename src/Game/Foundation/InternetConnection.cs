using Dornapel.Platform.Online;

namespace Dornapel.Game.Foundation;

/// <summary>Whether the online services can be reached: not while the server is away, nor when somebody has pulled the plug.</summary>
public sealed class InternetConnection(Cloud cloud)
{
    public bool IsInternetOff { get => !cloud.IsOnline; set => cloud.IsUnplugged = value; }
}
