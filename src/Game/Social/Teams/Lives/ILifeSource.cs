using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>A chat in which lives come as messages. Those that come by the player's document of lives need none.</summary>
public interface ILifeSource
{
    /// <summary>Those that are meant for the player; accepted ones may still be among them. It is asked often.</summary>
    IEnumerable<ReceivedLife> heartHelpsChats { get; }

    /// <summary>The life is accepted, and paid.</summary>
    void OnDeleteHeartHelpRequest(ReceivedLife life);

    /// <summary>The inbox has been opened.</summary>
    void Refresh()
    {
    }
}
