using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <param name="RewardData">The rewards of the first places, in order.</param>
public sealed record ChefLeagueData(IReadOnlyList<RewardList> RewardData) : IFigures
{
    public static string File => "chef-league.json";

    public IEnumerable<string> Faults() => Check.Each(RewardData, "rewardData");
}
