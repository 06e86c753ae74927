using System.Text.Json;

namespace Dornapel.Server;

public sealed partial class Case
{
    /// <summary>A chat has one document for each sender, and in it one field for each message, named by its second.</summary>
    public bool EachMessage(Func<Message, bool> isAllowed) => Changed.Count == 0
        ? After is null || Before?.Keys.SequenceEqual(After.Keys) == true
        : Changed.All(key => (After?.Has(key) != true || IsMessage(key)) && isAllowed(new(this, key)));

    private bool IsMessage(string key) => IsTime(key) && After![key].ValueKind == JsonValueKind.String && IsShort(ChatLine.Longest, key);

    /// <summary>One message that a write adds, alters or takes away.</summary>
    public sealed class Message(Case it, string key)
    {
        private static readonly TimeSpan GlobalChatLife = TimeSpan.FromDays(1);

        /// <summary>Also in the write that joins or leaves. Anybody may take back his own words.</summary>
        public bool IsOwnWord => it.IsMine && (New is null || IsOfMember);

        public bool AsksToJoin => it.IsMine && IsRequestToJoin(New) && Team(it.ChatsTeam, Inquiry.Before) is not null
            && it.After!.Keys.Count(each => IsRequestToJoin(it.After.Text(each))) <= MostRequestsToJoin;

        /// <summary>A member counts a help or a claim, or takes the help that is meant for him.</summary>
        public bool IsHelp => it.IsInTeam && (New is null
            ? Old == $"HelpType:{it.Me}"
            : Kind(Old) is "RequestingHeartType" or "RiveZuraType" && Kind(New) == Kind(Old));

        /// <summary>Clears anything, and posts the notices about a member in that member's document.</summary>
        public bool IsLeadersDoing => Team(it.ChatsTeam, Inquiry.Before)?.Text("Leader") == it.Me && (New is null
            || (Old is null && IsOfMember && Kind(New) is "JoinedTeamType" or "LeaveType" or "PromoteType" or "DemoteType"));

        /// <summary>Who removes a member posts that he has left, and takes his requests for lives away. His words stay.</summary>
        public bool IsOfDismissal => it.RemovesSender
            && (New is null ? Kind(Old) == "RequestingHeartType" || MakesRoom : Old is null && Kind(New) == "LeaveType");

        public bool IsOwnGlobalWord => it.IsMine && (New is null || ChatLine.In(New)?.ChatUserID == it.Me);

        public bool IsGlobalHelp => ChatLine.In(Old) is { IsRequestForLife: true } asked && ChatLine.In(New)?.IsSameMessage(asked) == true;

        public bool ClearsOldMessage =>
            New is null && long.TryParse(key, out var second) && second < (Inquiry.Now - GlobalChatLife - DateTime.UnixEpoch).TotalSeconds;

        /// <summary>The write shows that the chat keeps enough messages which are no older.</summary>
        public bool ClearsSurplus => New is null && long.TryParse(key, out var second) && second <= it.OldestKept;

        private const int MostRequestsToJoin = 3;
        private const int CrowdedCount = 100;
        private const int CrowdedBytes = 32 << 10;

        /// <summary>The oldest go where there is no room for a notice, or a member could fill his document so as to stay.</summary>
        private bool MakesRoom => (it.Before!.Keys.Count() >= CrowdedCount || RuleTable.Size(it.Before) > CrowdedBytes)
            && it.After?.Keys.Intersect(it.Before.Keys).Where(kept => Kind(it.Before.Text(kept)) != "StartNewTeamType")
                .All(kept => (kept.Length - key.Length, string.CompareOrdinal(kept, key)) is ( > 0, _) or (0, > 0)) == true;

        private Inquiry Inquiry => it.Inquiry;

        private bool IsOfMember => it.Lists(it.ChatsTeam) || Members(Team(it.ChatsTeam, Inquiry.Before)).Contains(it.Id);

        private string? Old => it.Before?.Has(key) == true ? it.Before.Text(key) : null;

        private string? New => it.After?.Has(key) == true ? it.After.Text(key) : null;

        internal static bool IsRequestToJoin(string? message) => Kind(message) == "RequestToJoinTeamType";

        private static string? Kind(string? message) => message?.Split(':', 2) is [var kind, _] ? kind : null;
    }

    private const int GlobalMessages = 200;

    private Inquiry Inquiry => inquiry;

    // Messages from the future don't count, or they would push out all others for ever.
    private long? OldestKept => field ??= inquiry.Shown(collection).SelectMany(sender => sender.Keys).Where(IsTime).Select(long.Parse)
        .Where(second => second <= (inquiry.Now.AddMinutes(10) - DateTime.UnixEpoch).TotalSeconds)
        .OrderDescending().ElementAtOrDefault(GlobalMessages - 1);
}
