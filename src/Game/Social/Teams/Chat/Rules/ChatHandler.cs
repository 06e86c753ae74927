using System.Globalization;
using System.Text;
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Teams;

/// <summary>Posts and deletes messages in a team's chat. Reads and writes the texts of requests for lives and of gifts.</summary>
public sealed class ChatHandler(SocialData social)
{
    private const int DefaultLives = 5;
    private const int DefaultGiftCoins = 100;

    private Team_Chat_Operations Operations => social.Team_Chat_Operations;

    /// <summary>
    /// Returns the text of a request for lives, such as "2/5/{1_A:7},{2_B:9},": the lives so far, the total, and each helper's number, id
    /// and time.
    /// </summary>
    public static string SetHeartCountIntoStringFormat(int count, int total, IEnumerable<KeyValuePair<string, long>>? helpers = null) =>
        $"{count}/{total}/{string.Concat((helpers ?? []).Select(help => $"{{{help.Key}:{help.Value}}},"))}";

    /// <summary>Reads a request for lives. Its helpers are counted, and the number at the start of the text is ignored.</summary>
    public static HeartRequest GetHeartCountFromStringFormat(string text)
    {
        var pieces = text.Split('/');
        var helpers = new OrderedDictionary<string, long>();
        // Each helper ends with a comma. A text without one has no complete helper.
        if (pieces.Length > 2 && pieces[2].Split(',') is { Length: > 1 } items)
            foreach (var item in items)
            {
                string[] parts = item.Split(['{', ':', '}'], StringSplitOptions.RemoveEmptyEntries);
                if (parts is [var helper, var time] && long.TryParse(time, CultureInfo.InvariantCulture, out var ticks))
                    helpers.TryAdd(helper, ticks);
            }
        return Number(pieces.ElementAtOrDefault(1)) is { } total
            ? new(helpers.Count, total, helpers)
            : new(HeartCount: 0, DefaultLives, helpers);
    }

    /// <summary>
    /// Returns the text of a gift, such as "Coin/50/A,B". The giver is listed first, then those who have claimed the gift.
    /// </summary>
    public static string SetRiveZuraClaimUsersMsg(RewardTypes kind, int amount, IReadOnlyList<string> memberIds)
    {
        var text = new StringBuilder($"{kind}/{amount}/");
        var listed = new HashSet<string>();
        foreach (var (index, id) in memberIds.Index())
        {
            if (string.IsNullOrWhiteSpace(id) || !listed.Add(id)) continue;
            text.Append(id);
            if (index < memberIds.Count - 1) text.Append(',');
        }
        return text.ToString();
    }

    /// <summary>Reads a gift. It is always coins, whatever kind the text names.</summary>
    public static (RewardTypes Kind, int Amount, List<string> Claimers) GetRiveZuraClaimMsg(string? text) =>
        text?.Split('/') is [_, var amount, var ids, ..]
            ? (RewardTypes.Coin, Number(amount) ?? DefaultGiftCoins, [.. ids.Split(',').Where(id => !string.IsNullOrWhiteSpace(id))])
            : (RewardTypes.Coin, DefaultGiftCoins, []);

    /// <summary>Posts a message to the player's team. Returns true once it is stored.</summary>
    public async Task<bool> SendMessage(MessageType kind, string text) => social.CurrentUser.User is { TeamID: not "" } me
        && await Operations.PostMessage(new(me.TeamID, me.ID, me.DisplayName, social.Now, kind, text));

    /// <summary>Deletes a message. Players can delete their own messages, and the team's current leader can delete all.</summary>
    public async Task<bool> DeleteMessage(MessageTypesClass message)
    {
        var mayDelete = message.UserID == social.PlayerId || await IsLeaderOf(message.TeamID);
        return mayDelete && await Operations.DeleteMessage(message);
    }

    /// <summary>
    /// Tells the team that the player has bought the season pass, so that every member can claim a gift. Without a team nothing happens.
    /// </summary>
    public async Task<bool> SendRiveZuraMessage(RewardTypes kind, int amount, DateTime passBegan)
    {
        if (social.PlayerId is not { } id || !await social.APIHandler.LoadUserAndTeamsIfNotLoaded()) return false;
        if (social.CurrentUser.User is not { TeamID: not "" } me) return false;

        // An earlier attempt may have succeeded although its answer was lost.
        if (await Operations.FetchOwnMessages(me.TeamID) is not { } ownMessages) return false;
        var began = (passBegan - DateTime.UnixEpoch).TotalSeconds;
        if (ownMessages.Exists(message => message.Messagetype == MessageType.RiveZuraType && message.Messagetime >= began)) return true;

        // The record is written first, because a server accepts a gift only from a player who has the pass.
        me.IsPurchasedRiveZura = true;
        return await social.UserManager.UpdateUserToServer(me)
            && await SendMessage(MessageType.RiveZuraType, SetRiveZuraClaimUsersMsg(kind, amount, [id]));
    }

    private async Task<bool> IsLeaderOf(string teamId) =>
        (await social.TeamManager.FetchTeam(teamId)).Value is { } team && team.Leader == social.PlayerId;

    private static int? Number(string? text) => int.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : null;
}
