namespace Dornapel.Server;

/// <summary>
/// The rules of teams. The list of ids in a team's document decides who is a member. A player's record names the one team that may list
/// them.
/// </summary>
internal static class TeamClauses
{
    /// <summary>The maximum number of members, the same as <c>Globalvariables.PlacesInTeam</c> in the game.</summary>
    private const int TeamSize = 30;

    private const string MemberIds = "TeamUserIDs";

    private static readonly string[] Numbers = ["Member", "TeamScore", "Help", "TeamRequest", "TrmScore", Access.Stamp];

    private static readonly string[] MembersAndNumbers = [MemberIds, .. Numbers];

    // The rules for every team.

    public static bool HasRoomForAll(Access access) => Members(access.After).Length <= TeamSize;

    public static bool ListsEachMemberOnce(Access access)
    {
        if (access.After is null || !access.Changed.Contains(MemberIds)) return true;
        var members = Members(access.After);
        return members.All(DocumentPath.IsName) && access.After.Text(MemberIds) == string.Join(',', members.Distinct());
    }

    public static bool KeepsItsId(Access access) => access.After is null || access.After.Text("TeamID", fallback: access.Id!) == access.Id;

    public static bool HasNumericCounters(Access access) => access.AreNumbers(Numbers);

    /// <summary>With a wrong 0 in "Member", the games would treat the team as deleted.</summary>
    public static bool CountsMembersRight(Access access) =>
        access.After is null || !access.Changed.Contains("Member") || access.After.Long("Member") == Members(access.After).Length;

    public static bool HasMemberAsLeader(Access access) => access.After is null || IsHeldByMember(access, "Leader");

    public static bool HasMemberOrNobodyAsCoLeader(Access access) =>
        access.After is null || access.After.Text("CoLeader") == "" || IsHeldByMember(access, "CoLeader");

    public static bool IsTeamOfJoiningPlayers(Access access) =>
        Joining(access).All(player => access.Transaction.After($"{Collections.Players}/{player}")?.Text("TeamID") == access.Id);

    // The changes to a team.

    /// <summary>The founder must be the leader and the only member. Otherwise, one player could fill the disk with empty teams.</summary>
    public static bool HasOnlyCaller(Access access) =>
        access.After?.Text("Leader") == access.Me && Members(access.After).SequenceEqual([access.Me]);

    public static bool HasNoCoLeader(Access access) => access.After!.Text("CoLeader") == "";

    /// <summary>Only players who have sent a request can be taken in.</summary>
    public static bool AdmitsOnlyPlayersWithRequest(Access access) =>
        Joining(access).All(player => TeamChatClauses.UsesUpRequestToJoin(access, player));

    public static bool WasLedByCaller(Access access) => access.Before?.Text("Leader") == access.Me;

    public static bool WasCoLedByCaller(Access access) => access.Before?.Text("CoLeader") == access.Me;

    public static bool ChangesOnlyMembersCountersAndCoLeader(Access access) => access.ChangesOnly([.. MembersAndNumbers, "CoLeader"]);

    /// <summary>The post can only be given up, as by a co-leader who leaves.</summary>
    public static bool AppointsNoCoLeader(Access access) => !access.Changed.Contains("CoLeader") || $"{access.After!["CoLeader"]}" == "";

    public static bool ChangesOnlyMembersAndCounters(Access access) => access.ChangesOnly(MembersAndNumbers);

    public static bool WasOpenToAll(Access access) => access.Before!.Text("TeamType") != "Private";

    public static bool OnlyCallerJoins(Access access) => Joining(access).SequenceEqual([access.Me]);

    public static bool OnlyCallerLeaves(Access access) => Leaving(access).SequenceEqual([access.Me]);

    public static bool NobodyJoins(Access access) => !Joining(access).Any();

    public static bool NobodyLeaves(Access access) => !Leaving(access).Any();

    public static bool HadCaller(Access access) => Members(access.Before).Contains(access.Me);

    public static bool ChangesOnlyNumberOfMembers(Access access) =>
        access.Changed.Contains("Member") && access.ChangesOnly("Member", Access.Stamp);

    public static bool HadNobodyElse(Access access) => Members(access.Before).All(member => member == access.Me);

    // The rules for the team in a player's record.

    /// <summary>
    /// A record can change its team only if the new team lists the player and the old one no longer does. So nobody is in two teams.
    /// </summary>
    public static bool KeepsToOneTeam(Access access)
    {
        var oldTeam = access.Before?.Text("TeamID") ?? "";
        var newTeam = access.After?.Text("TeamID") ?? "";
        if (newTeam == oldTeam) return true;
        return !IsOwnerListedBy(access, oldTeam) && (newTeam == "" || IsOwnerListedBy(access, newTeam));
    }

    /// <summary>
    /// Anybody may do this, because <see cref="KeepsToOneTeam"/> makes the record follow the teams' own lists. The misspelt "TrmScrore" is
    /// the stored name.
    /// </summary>
    public static bool ChangesTeam(Access access) => access.ChangesOnly("TeamID", "Request", "TrmScrore", "TeamTrmScore")
        && access.After!.Text("TeamID") != access.Before!.Text("TeamID") && access.IsShort(Access.MaxNameLength, "TeamID");

    public static bool StartsScoresAtZero(Access access) =>
        access.Changed.Except(["TeamID"]).All(score => access.After!.Text(score) == "0");

    // Shared with other rules.

    internal static Document? Team(string team, Func<string, Document?> read) =>
        DocumentPath.IsName(team) ? read($"{Collections.Teams}/{team}") : null;

    internal static string[] Members(Document? team) => Access.Ids(team, MemberIds);

    /// <summary>Whether, after the write, the team lists the player to whom this document belongs.</summary>
    internal static bool IsOwnerListedBy(Access access, string team) => Members(Team(team, access.Transaction.After)).Contains(access.Id);

    private static IEnumerable<string> Joining(Access access) => Members(access.After).Except(Members(access.Before));

    private static IEnumerable<string> Leaving(Access access) => Members(access.Before).Except(Members(access.After));

    /// <summary>Whether a new holder of the post is a member, or the old holder stays in the team.</summary>
    private static bool IsHeldByMember(Access access, string post)
    {
        var holder = access.After!.Text(post);
        return access.Changed.Contains(post) ? Members(access.After).Contains(holder) : !Leaving(access).Contains(holder);
    }
}
