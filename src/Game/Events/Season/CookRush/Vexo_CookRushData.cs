using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.Season;

/// <summary>The cakes of the cook rush, and how long one rush takes.</summary>
/// <param name="eventRewardCollectionDurationInMinutes">The length of the break after a rush.</param>
public sealed record Vexo_CookRushData(
    int eventDurationInMinutes, int eventRewardCollectionDurationInMinutes, IReadOnlyList<Vexo_CookRushTargetData> santaFortuneTargetDatas)
    : IFigures
{
    public const string Prefs_Key = "SantaFortuneEventPlayerData";

    /// <summary>The number of cakes that have a picture.</summary>
    public const int MaxStages = 5;

    private const string Reward_Prefs_Key = "SantaFortuneRewardIndex";
    private const int MinutesPerMonth = 31 * 24 * 60;

    public static string File => "cook-rush.json";

    public static string GetSantaFortuneRewardKeyFor(int stage) => $"{Reward_Prefs_Key}{stage}";

    public IEnumerable<string> Faults() =>
    [
        .. Check.Within(eventDurationInMinutes, 1, MinutesPerMonth, "eventDurationInMinutes"),
        .. Check.Within(eventRewardCollectionDurationInMinutes, 1, MinutesPerMonth, "eventRewardCollectionDurationInMinutes"),
        .. Check.Within(santaFortuneTargetDatas.Count, 0, MaxStages, "the number of santaFortuneTargetDatas"),
        .. Check.Each(santaFortuneTargetDatas, "santaFortuneTargetDatas",
            (stage, at) => [.. Check.AtLeast(stage.targetCount, 1, $"{at}: targetCount"), .. stage.eventReward.Faults(at)]),
    ];
}
