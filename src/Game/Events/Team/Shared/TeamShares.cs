using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <summary>The prizes of a whole team, of which each member gets a fixed part.</summary>
public static class TeamShares
{
    extension(RewardList rewards)
    {
        public RewardList DividedBy(int parts) =>
            [.. rewards.Select(reward => reward with { Amount = reward.Amount / parts }).Where(reward => reward.Amount > 0)];

        public IEnumerable<string> ShareFaults(int parts, string at) =>
        [
            .. rewards.Faults(at),
            .. rewards.SelectMany(reward => Check.AtLeast(reward.Amount, parts, $"{at}, {reward.SelectRewardType}")),
        ];
    }

    /// <summary>Checks the order of the chests on a bar.</summary>
    public static IEnumerable<string> OrderFaults(IEnumerable<(int Goal, float Place)> stops, string list) =>
        stops.Prepend((Goal: 0, Place: 0f)).Zip(stops, (previous, stop) => (Previous: previous, Stop: stop))
            .Where(pair => pair.Stop.Goal <= pair.Previous.Goal || pair.Stop.Place <= pair.Previous.Place || pair.Stop.Place > 1)
            .Select(pair => $"{list}, at {pair.Stop.Goal}: goals must rise, and so must the places on the bar, from 0 to 1.");
}
