using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>One tab of the team's page.</summary>
/// <param name="Number">Says who sees it: members the first two, the others the next two, everybody the rest.</param>
/// <param name="Name">The key of a text.</param>
/// <param name="Make">Fills the column under the tabs. Called when it is first opened, and again when the player's team is another.</param>
public sealed record CommunityBoardPanel(int Number, string Name, Func<Node> Make)
{
    public const int None = -1;
    public const int Chat = 1;
    public const int MyTeam = 2;
    public const int Create = 3;
    public const int Join = 4;
    public const int GlobalChat = 5;

    /// <summary>
    /// What stands above the tabs, as wide as the surface; the tabs cover its lowest 110 units. Without one: the team's badge and name,
    /// or the cooks.
    /// </summary>
    public Func<Node>? Head { get; init; }
}
