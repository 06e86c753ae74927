using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>One tab of the page of leaderboards.</summary>
/// <param name="Name">The key of a text.</param>
/// <param name="Make">
/// Makes the list for the player's country (true) or the world, each time that it is chosen, and fills the podium. Mostly a
/// <see cref="RecyclableScroller{T}"/>.
/// </param>
public sealed record LeaderBoardTopbar(string Name, Func<bool, Podium, Node> Make)
{
    /// <summary>The orders of the two that are always there. Others lie between.</summary>
    public const int Players = 0, Teams = 100;
}
