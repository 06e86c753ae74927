using Dornapel.Platform.Online;

namespace Dornapel.Game.Foundation;

/// <summary>
/// Whether the online services can be reached. They can't while the server is away, or while the connection is switched off.
/// </summary>
public sealed class InternetConnection(Cloud cloud)
{
    /// <summary>Set it to switch the connection off, or on again.</summary>
    public bool IsInternetOff { get => !cloud.IsOnline; set => cloud.IsUnplugged = value; }
}
