using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>The tasks of the hunt, and the grand prize that comes with the last.</summary>
public sealed record GranyMissionData(IReadOnlyList<GranyMissionLevelData> m_granyMissionData, RewardList m_jackpotRewards) : IFigures
{
    public static string File => "task-hunt.json";

    public IEnumerable<string> Faults() =>
    [
        .. Check.Each(m_granyMissionData, "m_granyMissionData", (task, at) => task.Faults(at)),
        .. m_jackpotRewards.Faults("m_jackpotRewards"),
    ];
}
