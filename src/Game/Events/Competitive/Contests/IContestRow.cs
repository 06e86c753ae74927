using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The player or a rival in a contest.</summary>
public interface IContestRow : IBotData
{
    /// <summary>The place, counted from 1, or 0 for none.</summary>
    int Rank { get; set; }

    bool IsClaimed { get; set; }

    /// <summary>Whether this is the player's own row. Its ID is "Guest", even if the player has signed in.</summary>
    bool IsPlayer => UserID == GameUtilities.GuestID;
}
