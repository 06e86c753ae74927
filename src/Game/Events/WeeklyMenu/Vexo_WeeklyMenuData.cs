using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>One weekday's challenge, as its designer has made it.</summary>
/// <param name="EventsNames">Which of the seven it is; that says what it counts.</param>
/// <param name="EventName">The key of its name.</param>
/// <param name="WeeklyEventInformationText">The key of its task, whose {0} is the target.</param>
/// <param name="TargetDisplayName">The key of the name of what it counts.</param>
/// <param name="Dish">The picture on its button and its panel.</param>
/// <param name="WeekTargetRewardDatas">The first entry holds in every week.</param>
public sealed record Vexo_WeeklyMenuData(
    EventsNames EventsNames, DayOfWeek StartAtTheDay, string EventName, string WeeklyEventInformationText, string Dish,
    EventGoalTarget TargetType, string TargetDisplayName, string TargetDisplayImage,
    IReadOnlyList<Vexo_WeekTargetRewardData> WeekTargetRewardDatas)
{
    public string Prefs_Key => $"WeeklyEvent{EventsNames}Data";

    public Vexo_WeekTargetRewardData GetWeekTargetRewardData() => WeekTargetRewardDatas[0];

    public int GetEventRunTimeInMinutes() => GetWeekTargetRewardData().EventRunTimeInMinutes;
}
