using Dornapel.Game.Foundation;

namespace Dornapel.Game.Home;

/// <summary>The rewards for finished rooms.</summary>
public sealed record EpisodeDataCollection(IReadOnlyList<EpisodeDataCollection.EpisodeData> EpisodeList) : IFigures
{
    public static string File => "episode-rewards.json";

    /// <summary>Returns the entry for a room. If there are two, the later one counts.</summary>
    public EpisodeData? GetEpisodeByNo(AreaId area) =>
        EpisodeList.LastOrDefault(episode => new AreaId(episode.CharType, episode.AreaNo) == area);

    /// <summary>Returns the reward for finishing a room. A room without an entry pays the reward of the last entry for its mode.</summary>
    public RewardList RewardsOf(AreaId area)
    {
        var episode = GetEpisodeByNo(area) ?? EpisodeList.LastOrDefault(episode => episode.CharType == area.Mode);
        return episode?.MyEpisodeRewardsData.FirstOrDefault()?.Rewards ?? [];
    }

    public IEnumerable<string> Faults()
    {
        foreach (var episode in EpisodeList)
        {
            var name = $"{episode.CharType} {episode.AreaNo}";
            if (episode.MyEpisodeRewardsData.Count == 0) yield return $"{name} pays nothing. Give it a list of rewards.";
            foreach (var fault in episode.MyEpisodeRewardsData.SelectMany(tier => tier.Rewards.Faults(name))) yield return fault;
        }
    }

    /// <param name="MyEpisodeRewardsData">Only the first is paid, when the room is finished.</param>
    public sealed record EpisodeData(int AreaNo, IReadOnlyList<AllRewards> MyEpisodeRewardsData, CharType CharType = CharType.Character);

    public sealed record AllRewards(int RewardID, float RewardPercentageRequired, RewardList Rewards);
}
