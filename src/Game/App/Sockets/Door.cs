namespace Dornapel.Game.App;

/// <summary>Screens that are opened from rooms which don't know them.</summary>
public enum Door
{
    Level,
    Shop,
    Lives,
    Tasks,
    Settings,
    Profile,
    SignIn,
    LivesInbox,
    EventCalendar,
}
