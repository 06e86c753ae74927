using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <param name="PlayBackTimerTime">The length of a duel in minutes.</param>
/// <param name="EntryFee">The fee in coins. The first duel of a period is free.</param>
/// <param name="EventRewardsList">The rewards for winning a duel.</param>
/// <param name="MatchRewardsClassMap">The figures of the matches in a <see cref="BattleCloudRecord"/>. Duels don't use them.</param>
public sealed record Vexo_ChefBattle_Scriptable(
    int PlayBackTimerTime, int EntryFee, RewardList EventRewardsList, BotRange AnimationFindOpponentTimeRange,
    IReadOnlyList<LightningEventMatchData> MatchRewardsClassMap, LightningClashBotSelectorCriteria BotSelector) : IFigures
{
    public static string File => "chef-battle.json";

    public IEnumerable<string> Faults() =>
    [
        // Few players have enough unplayed levels for a longer duel.
        .. Check.Within(PlayBackTimerTime, 1, 2 * 60, "playBackTimerTime"),
        .. Check.AtLeast(EntryFee, 1, "entryFee"),
        .. EventRewardsList.Faults("eventRewardsList"),
        .. Check.Within(AnimationFindOpponentTimeRange.Min, 0, AnimationFindOpponentTimeRange.Max, "animationFindOpponentTimeRange, min"),
        .. Check.Within(AnimationFindOpponentTimeRange.Max, 0, 5, "animationFindOpponentTimeRange, max"),
        .. Check.Each(MatchRewardsClassMap, "matchRewardsClassMap",
            (match, at) => Check.Within(match.MatchDurationInMinutes, 1, 24 * 60, $"{at}, matchDurationInMinutes")),
        .. Check.Each(BotSelector.LightningClashScoreBotTypeMaps, "botSelector",
            (map, at) => Check.AtLeast(map.BotTypesToReturn.Count, 1, $"{at}, kinds of rivals")),
    ];
}
