using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <param name="CarRaceRankDataList">What the places of the podium are paid. A place beyond the list gets its last entry.</param>
public sealed record Vexo_ChefRace_Scriptable(IReadOnlyList<RewardList> CarRaceRankDataList) : IFigures
{
    public static string File => "chef-race.json";

    public IEnumerable<string> Faults() => Check.Each(CarRaceRankDataList, "carRaceRankDataList");
}
