using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <param name="CarRaceRankDataList">The rewards of the first three places. If the list is too short, its last entry is repeated.</param>
public sealed record Vexo_ChefRace_Scriptable(IReadOnlyList<RewardList> CarRaceRankDataList) : IFigures
{
    public static string File => "chef-race.json";

    public IEnumerable<string> Faults() => Check.Each(CarRaceRankDataList, "carRaceRankDataList");
}
