using Dornapel.Platform.Logging;

namespace Dornapel.Game.App;

/// <summary>The question whether other makers may follow the player. Only one family of phones asks it.</summary>
public static class IOS_Transparency
{
    public static void RequestAuthorizationTracking(Log log) => log.Warn("The tracking dialog can only be requested on iOS.");
}
