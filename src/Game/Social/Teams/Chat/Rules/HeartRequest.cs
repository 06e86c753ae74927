namespace Dornapel.Game.Social.Teams;

/// <summary>A request for lives, as stored in the text of its message.</summary>
/// <param name="HelpUserIdlist">The helpers in their order, as "1_ID", each with the time of the help in ticks.</param>
public sealed record HeartRequest(int HeartCount, int Total, OrderedDictionary<string, long> HelpUserIdlist)
{
    public bool IsFull => HeartCount >= Total;

    /// <summary>Whether a player has already helped today. They may help again tomorrow.</summary>
    public bool HasHelpedToday(string userId, DateTime now) => HelpsOf(userId).Any(ticks => ticks >= now.Date.Ticks);

    public IEnumerable<long> HelpsOf(string userId) =>
        HelpUserIdlist.Where(help => help.Key.Split('_', 2) is [_, var id] && id == userId).Select(help => help.Value);

    /// <summary>Returns the text with one more helper, or null if the request is full or the player has already helped today.</summary>
    public string? With(string userId, DateTime now) => IsFull || HasHelpedToday(userId, now) ? null
        : ChatHandler.SetHeartCountIntoStringFormat(
            HeartCount + 1, Total, [.. HelpUserIdlist, new($"{HeartCount + 1}_{userId}", now.Ticks)]);
}
