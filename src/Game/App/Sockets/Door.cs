namespace Dornapel.Game.App;

/// <summary>The screens that can be opened from rooms that don't know them.</summary>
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
