using Dornapel.Game.Events.Framework;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>
/// A player's points for a team in one period of an event. The player's record lists the last few periods, so that teammates who return
/// only in a later period still get the right result.
/// </summary>
/// <param name="Start">The start of the period, in ticks.</param>
public sealed record Contribution(string Event, long Start, int Points, string TeamId)
{
    /// <summary>The maximum points of a player. No honest player gets more, and the sum of thirty members still fits an integer.</summary>
    public const int MaxPoints = 1_000_000;

    /// <summary>The number of periods that a record keeps for each event.</summary>
    private const int MaxPeriods = 4;

    public static Contribution? Find(LBUserDetail user, string eventName, long start) =>
        AllOf(user).FirstOrDefault(entry => entry.Event == eventName && EventPeriod.IsSame(entry.Start, start));

    /// <summary>Replaces the entry for this period in a player's record. Without points, the entry is only removed.</summary>
    public void WriteInto(LBUserDetail user)
    {
        var others = AllOf(user).Where(entry => entry.Event != Event || !EventPeriod.IsSame(entry.Start, Start));
        var latest = others.Append(this).Where(entry => entry.Points > 0)
            .GroupBy(entry => entry.Event).OrderBy(ofEvent => ofEvent.Key, StringComparer.Ordinal)
            .SelectMany(ofEvent => ofEvent.OrderByDescending(entry => entry.Start).Take(MaxPeriods));
        user.TeamEventPoints = string.Join(';', latest.Select(entry => $"{entry.Event} {entry.Start} {entry.Points} {entry.TeamId}"));
    }

    private static IEnumerable<Contribution> AllOf(LBUserDetail user)
    {
        foreach (var text in user.TeamEventPoints.Split(';'))
        {
            if (text.Split(' ', 4) is not [var name, var startText, var pointsText, var team]) continue;
            if (long.TryParse(startText, out var start) && int.TryParse(pointsText, out var points))
                yield return new(name, start, Math.Clamp(points, 0, MaxPoints), team);
        }
    }
}
