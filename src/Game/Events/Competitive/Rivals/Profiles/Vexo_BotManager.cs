/*
 * Holds the rival profiles in one list for each kind of contest, finds them by type and checks
 * their ranges. Lookups run over the joined lists, so the order of joining decides a profile's
 * index. Faults returns a text for each range that the score calculations can't work with.
 */
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The profiles of all kinds of rivals.</summary>
public sealed partial record Vexo_BotManager(
    IReadOnlyList<Vexo_CarRaceBot> Race, IReadOnlyList<Vexo_EliteLeagueBot> EliteLeague, IReadOnlyList<Vexo_LightningClashBot> Duel,
    IReadOnlyList<Vexo_LikeFeverBot> BombDash, IReadOnlyList<Vexo_SpringSeasonBot> Spring) : IFigures
{
    public static string File => "rival-tempers.json";

    private IEnumerable<Vexo_BaseBot> botsList => Race.Concat<Vexo_BaseBot>(EliteLeague).Concat(Duel).Concat(BombDash).Concat(Spring);

    /// <summary>
    /// Derived records match too: asking for Vexo_CarRaceBot returns the race profiles and then the
    /// elite league ones.
    /// </summary>
    public List<T> GetBotsOfType<T>() where T : Vexo_BaseBot => [.. botsList.OfType<T>()];

    /// <summary>
    /// Returns null if the index is negative or past the end.
    /// </summary>
    public T? GetBotOfType<T>(int index) where T : Vexo_BaseBot => GetBotsOfType<T>().ElementAtOrDefault(index);

    // A rival must need some time for each level, or GetScore would never end. The ranges of change are in percent.
    public IEnumerable<string> Faults() =>
    [
        .. Check.Each<Vexo_CarRaceBot>([.. Race, .. EliteLeague], "race and eliteLeague", (bot, at) =>
        [
            .. RangeFaults(bot.CompleteTimeChangeRange, min: -90, $"{at}, completeTimeChangeRange"),
            .. RangeFaults(bot.ExtraGameSurfTime, min: 0, $"{at}, extraGameSurfTime"),
        ]),
        .. Check.Each(Duel, "duel", (bot, at) =>
            RangeFaults(bot.ScoreChangePercentageRange, min: -100, $"{at}, scoreChangePercentageRange")),
        .. Check.Each<Vexo_LikeFeverBot>([.. BombDash, .. Spring], "bombDash and spring", (bot, at) =>
        [
            .. RangeFaults(bot.AvgTimeTakenPerLevel, min: 0.1, $"{at}, avgTimeTakenPerLevel"),
            .. RangeFaults(bot.ExtraGameSurfTime, min: 0, $"{at}, extraGameSurfTime"),
        ]),
    ];

    /// <summary>
    /// The range's own maximum is the upper limit for its minimum, so a range with swapped ends is
    /// reported as well.
    /// </summary>
    private static IEnumerable<string> RangeFaults(BotRange range, double min, string at) =>
        Check.Within(range.Min, min, range.Max, $"{at}, min");
}
