namespace Dornapel.Game.Events.Framework;

/// <summary>
/// The numbers that identify events in stored data. No event uses santaMission, SantaMission or WeeklyContestEvent.
/// </summary>
public enum EventsNames
{
    Vexo_RocketFireMonday = 0,
    Vexo_StreakTuesday = 1,
    Vexo_BlastingBombWednesday = 2,
    Vexo_MovesThursday = 3,
    Vexo_RainbowFriday = 4,
    Vexo_SuperStarSaturday = 5,
    Vexo_ExtraComboSunday = 6,
    boosterHarvest = 10,
    santaMission = 11,
    santaFortune = 13,
    CarRaceEvent = 16,
    LikeFeverEvent = 17,
    SpringSeasonEvent = 18,
    santaHatRush = 20,
    WeeklyContestEvent = 25,
    collectItemQuest = 30,
    Vexo_ChefBattleEvent = 35,
    FrozenQuestEvent = 45,
    Vexo_TeamQuestEvent = 47,
    SantasLeague = 55,
    SantaMission = 60,
}
