namespace Dornapel.Game.Foundation;

/// <summary>Whether the online services can be reached. They run on this machine, so they can, until somebody pulls the plug.</summary>
public sealed class InternetConnection
{
    public bool IsInternetOff { get; set; }
}
