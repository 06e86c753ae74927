using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Teams;

/// <summary>A tab of the team's page.</summary>
/// <param name="Number">Decides who sees the tab: members see 1 and 2, players without a team 3 and 4, and everybody the rest.</param>
/// <param name="Name">The key of a text.</param>
/// <param name="Make">Creates the content when the tab is first opened, and again when the player's team has changed.</param>
public sealed record CommunityBoardPanel(int Number, string Name, Func<Node> Make)
{
    public const int None = -1;
    public const int Chat = 1;
    public const int MyTeam = 2;
    public const int Create = 3;
    public const int Join = 4;
    public const int GlobalChat = 5;

    /// <summary>
    /// Creates the head above the tabs, as wide as the surface. The tabs cover its lowest 110 units. By default, it shows the team's badge
    /// and name, or a picture of cooks to players without a team.
    /// </summary>
    public Func<Node>? Head { get; init; }
}
