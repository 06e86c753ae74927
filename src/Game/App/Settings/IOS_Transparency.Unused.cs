using Dornapel.Platform.Logging;

namespace Dornapel.Game.App;

/// <summary>Asks for permission to track the player. Only phones of one family have this question.</summary>
public static class IOS_Transparency
{
    public static void RequestAuthorizationTracking(Log log) => log.Warn("The tracking dialog can only be requested on iOS.");
}
