using Dornapel.Platform.Logging;

namespace Dornapel.Game.App;

/// <summary>The question whether the player may be tracked. Only iOS asks it, so here a warning is logged instead.</summary>
public static class IOS_Transparency
{
    public static void RequestAuthorizationTracking(Log log) => log.Warn("The tracking dialog can only be requested on iOS.");
}
