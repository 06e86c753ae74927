using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Competitive;

/// <summary>A group of the star tournament as it was last fetched.</summary>
public sealed partial class StarTournamentUsers(GameRoot game)
{
    public IReadOnlyList<LBUserDetail> Users { get; private set; } = [];

    public void Initialize() => Users = [];

    /// <summary>Offline, the list stays as it is.</summary>
    public void SetUsers(IEnumerable<LBUserDetail> users)
    {
        if (!game.GameUtilities.IsInternetOff) Users = [.. users];
    }

    /// <summary>By their points in the tournament.</summary>
    public void SortingAccordingToReachTruck() => Users = HelperFunctions.SortingAccordingToReachTruck(Users);
}
