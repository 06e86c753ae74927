using Dornapel.Game.Social.Data;
using Dornapel.Game.UI;

namespace Dornapel.Game.Social.Teams;

/// <summary>The teams with the highest scores, in the player's country or the world.</summary>
public sealed class RecyclableScroller_TeamDetails(Community community, bool isLocal, Podium? podium = null)
    : RecyclableScroller<TeamDetail>(community, podium)
{
    private AllTeams AllTeams => Community.Social.AllTeams;

    protected override List<TeamDetail> Collect() =>
        [.. (isLocal ? AllTeams.GetTopLocalTeam() : AllTeams.GetTopGlobalTeam()).Select(AllTeams.GetTeamDetail).OfType<TeamDetail>()];

    protected override bool IsOwn(TeamDetail item) => item.TeamID == Community.Me.TeamID;

    protected override void SetCell(RankRow row, TeamDetail item) => TopTeam_LBTeamDetail.SetData(Community, row, item);

    protected override Podium.Winner AsWinner(TeamDetail item) =>
        new(size => Community.Badge(item, size), item.TeamName, Ui.Texts.ToFormat(item.TeamScore), () => OnClick(item));

    protected override void OnClick(TeamDetail item) => Community.OpenTeam(item, "Loading Teams...");

    // If all teams are on the podium, no rows are left, although there are teams.
    protected override StateView NoRecordFound() => _contactList.Count > 0 ? base.NoRecordFound() : FindTeamPanel.NoTeamsYet(Community);
}
