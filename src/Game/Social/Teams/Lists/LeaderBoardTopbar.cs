using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A tab of the leaderboard page.</summary>
/// <param name="Name">The key of a text.</param>
/// <param name="Make">
/// Creates the ranking of the player's country (true) or of the world (false), and shows its best three on the podium. The ranking is
/// usually a <see cref="RecyclableScroller{T}"/>.
/// </param>
public sealed record LeaderBoardTopbar(string Name, Func<bool, Podium, Node> Make)
{
    /// <summary>The positions of the two tabs that are always there. Other tabs fit in between.</summary>
    public const int Players = 0, Teams = 100;
}
