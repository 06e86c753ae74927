using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>A chat that delivers lives as messages.</summary>
public interface ILifeSource
{
    /// <summary>The lives that are meant for the player. Accepted ones may still be among them. Read often, so it must be quick.</summary>
    IEnumerable<ReceivedLife> heartHelpsChats { get; }

    /// <summary>Called when a life has been accepted and paid.</summary>
    void OnDeleteHeartHelpRequest(ReceivedLife life);

    /// <summary>Called when the inbox is opened.</summary>
    void Refresh()
    {
    }
}
