/*
 * Hands its base class one function that builds a blank row and one that fills a row with a team.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.Social.Teams;

/// <summary>A list of teams to join.</summary>
public sealed class FindTeamScroller : Vexo_VerticleRecyclableScrollView<JoinTeam_LBTeamDetail, TeamDetail>
{
    public FindTeamScroller(Community community) : base(Gap.Small - 4, () => new(community), (row, team) => row.SetData(team))
    {
        Padding = new(Gap.Tiny / 2, Gap.Tiny);
    }
}
