using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// What a player has brought a team in one period of an event. His record lists the last few, so that a team mate who comes back
/// in a later period still learns how this one ended.
/// </summary>
/// <param name="Start">Of the period, in ticks.</param>
public sealed record Contribution(string Event, long Start, int Points, string TeamId)
{
    /// <summary>More is nobody's true word, and thirty of these still fit a number.</summary>
    public const int MostPoints = 1_000_000;

    /// <summary>Periods that a record remembers of each event.</summary>
    private const int Kept = 4;

    public static Contribution? Find(LBUserDetail user, string eventName, long start) =>
        AllOf(user).FirstOrDefault(one => one.Event == eventName && EventPeriod.IsSame(one.Start, start));

    /// <summary>Takes the place of what the record says of this period. Without points it only takes that away.</summary>
    public void WriteInto(LBUserDetail user) => user.TeamEventPoints = string.Join(';',
        AllOf(user).Where(one => one.Event != Event || !EventPeriod.IsSame(one.Start, Start)).Append(this)
            .Where(one => one.Points > 0)
            .GroupBy(one => one.Event).OrderBy(ofEvent => ofEvent.Key, StringComparer.Ordinal)
            .SelectMany(ofEvent => ofEvent.OrderByDescending(one => one.Start).Take(Kept))
            .Select(one => $"{one.Event} {one.Start} {one.Points} {one.TeamId}"));

    private static IEnumerable<Contribution> AllOf(LBUserDetail user)
    {
        foreach (var text in user.TeamEventPoints.Split(';'))
            if (text.Split(' ', 4) is [var name, var first, var count, var team]
                && long.TryParse(first, out var start) && int.TryParse(count, out var points))
                yield return new(name, start, Math.Clamp(points, 0, MostPoints), team);
    }
}
