namespace Dornapel.Game.Events.Framework;

/// <summary>An event that keeps something in the signed-in player's record in the cloud.</summary>
public abstract partial class OnlineEvent(Vexo_EventsStarterController events, string eventName) : Vexo_IBasicEvent(events, eventName)
{
    /// <summary>That record has come.</summary>
    public virtual void OnPlayerDataParseComplete()
    {
    }
}
