using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A tab of the leaderboard page.</summary>
/// <param name="Name">The key of a text.</param>
/// <param name="Make">
/// Creates the list each time the tab is opened, for the player's country (true) or the world, and fills the podium. The list is
/// usually a <see cref="RecyclableScroller{T}"/>.
/// </param>
public sealed record LeaderBoardTopbar(string Name, Func<bool, Podium, Node> Make)
{
    /// <summary>The orders of the two tabs that are always there. Other tabs fit in between.</summary>
    public const int Players = 0, Teams = 100;
}
