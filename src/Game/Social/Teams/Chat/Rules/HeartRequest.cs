namespace Dornapel.Game.Social.Teams;

/// <summary>A request for lives, as the text of its message says it.</summary>
/// <param name="HelpUserIdlist">In the order in which they have helped: "1_ID", and the ticks of that moment.</param>
public sealed record HeartRequest(int HeartCount, int Total, OrderedDictionary<string, long> HelpUserIdlist)
{
    public bool IsFull => HeartCount >= Total;

    /// <summary>The same player may help again tomorrow.</summary>
    public bool IsSentBy(string userId, DateTime now) => HelpsOf(userId).Any(ticks => ticks >= now.Date.Ticks);

    public IEnumerable<long> HelpsOf(string userId) =>
        HelpUserIdlist.Where(help => help.Key.Split('_', 2) is [_, var id] && id == userId).Select(help => help.Value);

    /// <summary>The text with one more helper; null when it is full, or he has helped today.</summary>
    public string? With(string userId, DateTime now) => IsFull || IsSentBy(userId, now) ? null
        : ChatHandler.SetHeartCountIntoStringFormat(
            HeartCount + 1, Total, [.. HelpUserIdlist, new($"{HeartCount + 1}_{userId}", now.Ticks)]);
}
