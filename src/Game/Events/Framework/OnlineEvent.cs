namespace Dornapel.Game.Events.Framework;

/// <summary>An event that stores data in the signed-in player's cloud record.</summary>
public abstract partial class OnlineEvent(Vexo_EventsStarterController events, string eventName) : Vexo_IBasicEvent(events, eventName)
{
    /// <summary>Called when the cloud record has been loaded.</summary>
    public virtual void OnPlayerDataParseComplete()
    {
    }
}
