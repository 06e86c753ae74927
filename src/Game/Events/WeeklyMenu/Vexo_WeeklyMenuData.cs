using Dornapel.Game.Events.Framework;
using Dornapel.Game.Foundation;

namespace Dornapel.Game.Events.WeeklyMenu;

/// <summary>A weekday's challenge as defined in the figures.</summary>
/// <param name="EventsNames">One of the seven challenges, which decides what is counted.</param>
/// <param name="EventName">The text key of its name.</param>
/// <param name="WeeklyEventInformationText">The text key of its task, with the target in {0}.</param>
/// <param name="TargetType">Chooses the animation in a level, not what is counted.</param>
/// <param name="TargetDisplayName">The text key of what it counts.</param>
/// <param name="Dish">The picture on its button and its panel.</param>
/// <param name="WeekTargetRewardDatas">The targets and rewards. The first entry is used in every week.</param>
public sealed record Vexo_WeeklyMenuData(
    EventsNames EventsNames, DayOfWeek StartAtTheDay, string EventName, string WeeklyEventInformationText, string Dish,
    EventGoalTarget TargetType, string TargetDisplayName, string TargetDisplayImage,
    IReadOnlyList<Vexo_WeekTargetRewardData> WeekTargetRewardDatas)
{
    public string Prefs_Key => $"WeeklyEvent{EventsNames}Data";

    public Vexo_WeekTargetRewardData GetWeekTargetRewardData() => WeekTargetRewardDatas[0];

    public int GetEventRunTimeInMinutes() => GetWeekTargetRewardData().EventRunTimeInMinutes;
}
