using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Team;

/// <param name="TeamRewardData">The prize of a whole team, by its rank.</param>
public sealed record TeamLeagueData(IReadOnlyList<RewardList> TeamRewardData) : IFigures
{
    public static string File => "team-league.json";

    /// <param name="rank">The team's rank, from 1.</param>
    public RewardList PrizeOf(int rank) => TeamRewardData.ElementAtOrDefault(rank - 1) ?? [];

    /// <summary>Each member's part of the prizes, by the team's rank.</summary>
    public IReadOnlyList<RewardList> EachUserRewardData =>
        [.. TeamRewardData.Select(prize => prize.DividedBy(Vexo_TeamLeagueManager.Parts))];

    public IEnumerable<string> Faults() => Check.Each(TeamRewardData, "teamRewardData", (prize, at) =>
        [.. prize.ShareFaults(Vexo_TeamLeagueManager.Parts, at), .. Check.Within(prize.Count, 0, 1, $"{at}, the number of rewards")]);
}
