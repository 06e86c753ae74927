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

    private static readonly string[] Counters = [MemberIds, "Member", "TeamScore", "Help", "TeamRequest", "TrmScore", Case.Stamp];

    // The rules for every team.

    public static bool HasRoomForAll(Case it) => Members(it.After).Length <= TeamSize;

    public static bool ListsEachMemberOnce(Case it) => it.After is null || !it.Changed.Contains(MemberIds)
        || (Members(it.After).All(DocumentPath.IsName) && it.After.Text(MemberIds) == string.Join(',', Members(it.After).Distinct()));

    public static bool KeepsItsId(Case it) => it.After is null || it.After.Text("TeamID", it.Id!) == it.Id;

    public static bool CountsInNumbers(Case it) => it.AreNumbers(Counters[1..]);

    /// <summary>A game treats a team without members as deleted.</summary>
    public static bool CountsMembersRight(Case it) =>
        it.After is null || !it.Changed.Contains("Member") || it.After.Long("Member") == Members(it.After).Length;

    public static bool HasMemberAsLeader(Case it) => it.After is null || IsHeldByMember(it, "Leader");

    public static bool HasMemberOrNobodyAsCoLeader(Case it) =>
        it.After is null || it.After.Text("CoLeader") == "" || IsHeldByMember(it, "CoLeader");

    public static bool IsNamedByWhoJoins(Case it) =>
        Joining(it).All(player => it.Transaction.After($"{Collections.Players}/{player}")?.Text("TeamID") == it.Id);

    // The changes to a team.

    /// <summary>
    /// The founder is the only member and the leader, and can't leave an empty team behind. Otherwise teams could fill the disk.
    /// </summary>
    public static bool HasOnlyCaller(Case it) => it.After?.Text("Leader") == it.Me && Members(it.After).SequenceEqual([it.Me]);

    public static bool HasNoCoLeader(Case it) => it.After!.Text("CoLeader") == "";

    /// <summary>Only players who have sent a request can be taken in.</summary>
    public static bool TakesInOnlyWhoAsked(Case it) => Joining(it).All(player => TeamChatClauses.UsesUpRequestToJoin(it, player));

    public static bool WasLedByCaller(Case it) => it.Before?.Text("Leader") == it.Me;

    public static bool WasCoLedByCaller(Case it) => it.Before?.Text("CoLeader") == it.Me;

    public static bool ChangesOnlyCountersAndCoLeader(Case it) => it.ChangesOnly([.. Counters, "CoLeader"]);

    /// <summary>A co-leader who leaves gives up the post.</summary>
    public static bool GivesNobodyHisPost(Case it) => !it.Changed.Contains("CoLeader") || $"{it.After!["CoLeader"]}" == "";

    public static bool ChangesOnlyCounters(Case it) => it.ChangesOnly(Counters);

    public static bool WasOpenToAll(Case it) => it.Before!.Text("TeamType") != "Private";

    public static bool OnlyCallerJoins(Case it) => Joining(it).SequenceEqual([it.Me]);

    public static bool OnlyCallerLeaves(Case it) => Leaving(it).SequenceEqual([it.Me]);

    public static bool NobodyJoins(Case it) => !Joining(it).Any();

    public static bool NobodyLeaves(Case it) => !Leaving(it).Any();

    public static bool HadCaller(Case it) => Members(it.Before).Contains(it.Me);

    public static bool ChangesOnlyNumberOfMembers(Case it) => it.Changed.Contains("Member") && it.ChangesOnly("Member", Case.Stamp);

    public static bool HadNobodyElse(Case it) => Members(it.Before).All(member => member == it.Me);

    // A team's changes to a player's record.

    /// <summary>
    /// A record names only a team that lists the player, and can't change while that team does. So nobody is in two teams.
    /// </summary>
    public static bool KeepsToOneTeam(Case it) => (it.Before?.Text("TeamID") ?? "", it.After?.Text("TeamID") ?? "") is var (old, next)
        && (old == next || (!Lists(it, old) && (next == "" || Lists(it, next))));

    /// <summary>Only a team's leaders can change its list, and the player's record follows it.</summary>
    public static bool ChangesTeam(Case it) => it.ChangesOnly("TeamID", "Request", "TrmScrore", "TeamTrmScore")
        && it.After!.Text("TeamID") != it.Before!.Text("TeamID") && it.IsShort(Case.MaxNameLength, "TeamID");

    public static bool StartsScoresAtZero(Case it) => it.Changed.Except(["TeamID"]).All(score => it.After!.Text(score) == "0");

    // Shared with other rules.

    internal static Document? Team(string team, Func<string, Document?> at) =>
        DocumentPath.IsName(team) ? at($"{Collections.Teams}/{team}") : null;

    internal static string[] Members(Document? team) => Case.Ids(team, MemberIds);

    /// <summary>After the write, the team lists the player to whom this document belongs.</summary>
    internal static bool Lists(Case it, string team) => Members(Team(team, it.Transaction.After)).Contains(it.Id);

    private static IEnumerable<string> Joining(Case it) => Members(it.After).Except(Members(it.Before));

    private static IEnumerable<string> Leaving(Case it) => Members(it.Before).Except(Members(it.After));

    /// <summary>A player who leaves gives up the post, and only members can get it.</summary>
    private static bool IsHeldByMember(Case it, string post) => it.Changed.Contains(post)
        ? Members(it.After).Contains(it.After!.Text(post)) : !Leaving(it).Contains(it.After!.Text(post));
}
