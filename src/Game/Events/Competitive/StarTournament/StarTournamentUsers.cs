using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The last fetched group of the star tournament.</summary>
public sealed partial class StarTournamentUsers(GameRoot game)
{
    public IReadOnlyList<LBUserDetail> Users { get; private set; } = [];

    public void Initialize() => Users = [];

    /// <summary>Replaces the list, unless the player is offline.</summary>
    public void SetUsers(IEnumerable<LBUserDetail> users)
    {
        if (!game.GameUtilities.IsInternetOff) Users = [.. users];
    }

    /// <summary>Sorts the list by the points in the tournament.</summary>
    public void SortingAccordingToReachTruck() => Users = HelperFunctions.SortingAccordingToReachTruck(Users);
}
