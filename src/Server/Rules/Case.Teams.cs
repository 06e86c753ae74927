namespace Dornapel.Server;

// The list of ids in a team's document says who belongs to it. A player's record names the one team whose list may take him in.
public sealed partial class Case
{
    private const int TeamSize = 30;
    private const string MemberIds = "TeamUserIDs";

    private static readonly string[] Counters = [MemberIds, "Member", "TeamScore", "Help", "TeamRequest", "TrmScore", Stamp];

    public bool IsSoundTeam => After is null || (HasShortNames && Members(After).Length <= TeamSize
        && Members(After).All(DocumentPath.IsName) && After.Text("TeamID", id!) == id
        && (!Changed.Contains(MemberIds) || After.Text(MemberIds) == string.Join(',', Members(After).Distinct()))
        && AreNumbers(Counters[1..]) && IsHeldByMember("Leader") && (After.Text("CoLeader") == "" || IsHeldByMember("CoLeader"))
        && Joining.All(player => inquiry.After($"{Collections.Players}/{player}")?.Text("TeamID") == id));

    /// <summary>A record names only a team that lists the player, and goes on naming it while it does: nobody is in two.</summary>
    public bool KeepsToOneTeam => (Before?.Text("TeamID") ?? "", After?.Text("TeamID") ?? "") is var (old, next)
        && (old == next || (!Lists(old) && (next == "" || Lists(next))));

    public bool Founds =>
        Before is null && After?.Text("Leader") == Me && Members(After).SequenceEqual([Me]) && After!.Text("CoLeader") == "";

    /// <summary>Nobody is taken in who has not asked for it, and settings and posts are the leader's alone.</summary>
    public bool Governs => After is not null && Leads(Before) && Joining.All(player => HasAskedToJoin(id!, player))
        && (Before!.Text("Leader") == Me || OnlyLetsGo);

    public bool Joins => OnlyCounts && Before!.Text("TeamType") != "Private" && Joining.SequenceEqual([Me]) && !Leaving.Any();

    public bool Leaves => OnlyCounts && Leaving.SequenceEqual([Me]) && !Joining.Any();

    /// <summary>Members count help and score. Anybody may put the number of members right.</summary>
    public bool CountsForTeam => OnlyCounts && !Joining.Any() && !Leaving.Any()
        && (Members(Before).Contains(Me) || (Changed.Contains("Member") && ChangesOnly("Member", Stamp)));

    public bool Disbands => After is null && (Before?.Text("Leader") == Me || Members(Before).All(member => member == Me));

    /// <summary>A leader takes in a player who has no team and has asked to join.</summary>
    public bool IsAdmission => OnlyMovesPlayer && Before!.Text("TeamID") == "" && After!.Text("TeamID") is var team
        && Leads(Team(team, inquiry.Before)) && HasAskedToJoin(team, id!);

    /// <summary>A leader puts a player out of the team.</summary>
    public bool IsDismissal => OnlyMovesPlayer && After!.Text("TeamID") == "" && Leads(Team(Before!.Text("TeamID"), inquiry.Before));

    /// <summary>Of the team whose chat this is.</summary>
    public bool IsInTeam => Members(Team(ChatsTeam, inquiry.Before)).Contains(Me);

    private string ChatsTeam => DocumentPath.IdOf(DocumentPath.CollectionOf(collection));

    private IEnumerable<string> Joining => Members(After).Except(Members(Before));

    private IEnumerable<string> Leaving => Members(Before).Except(Members(After));

    private bool OnlyCounts => ChangesOnly(Counters) && (!Changed.Contains("Member") || After!.Long("Member") == Members(After).Length);

    /// <summary>A member goes, but not the leader. A co-leader who goes himself gives up his post.</summary>
    private bool OnlyLetsGo => ChangesOnly([.. Counters, "CoLeader"]) && !Joining.Any() && !Leaving.Contains(Before!.Text("Leader"))
        && (!Changed.Contains("CoLeader") || (Leaving.Contains(Me) && After!.Text("CoLeader") == ""));

    /// <summary>In a team's chat: the leader or the co-leader, in the write that removes this sender.</summary>
    private bool RemovesSender =>
        Team(ChatsTeam, inquiry.Before) is var team && Leads(team) && Members(team).Contains(id) && !Lists(ChatsTeam);

    private bool OnlyMovesPlayer => ChangesOnly("TeamID", "Request", "TrmScrore", "TeamTrmScore", Stamp)
        && Changed.Except(["TeamID", Stamp]).All(score => After!.Text(score) == "0");

    private bool Lists(string team) => Members(Team(team, inquiry.After)).Contains(id);

    /// <summary>Who goes gives up his post, and none is given to an outsider.</summary>
    private bool IsHeldByMember(string post) =>
        Changed.Contains(post) ? Members(After).Contains(After!.Text(post)) : !Leaving.Contains(After!.Text(post));

    private bool Leads(Document? team) => team is not null && (team.Text("Leader") == Me || team.Text("CoLeader") == Me);

    private bool HasAskedToJoin(string team, string player) =>
        inquiry.Before($"{Collections.ChatOf(team)}/{player}") is { } said && said.Keys.Any(key => Message.IsRequestToJoin(said.Text(key)));

    private static Document? Team(string team, Func<string, Document?> at) =>
        DocumentPath.IsName(team) ? at($"{Collections.Teams}/{team}") : null;

    private static string[] Members(Document? team) => Ids(team, MemberIds);
}
