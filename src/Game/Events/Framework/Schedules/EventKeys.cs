/*
 * Names each event by the text that finds its calendar row and forms the names of its stored
 * values, such as BoosterFeast_Score. If a text changes, progress saved under the old one is no
 * longer found, and without a matching row the event counts as always running. They are constants
 * because switches match on them.
 */
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Events.Framework;

/// <summary>The events' names in the calendar and in the save.</summary>
public static class EventKeys
{
    public const string DailyQuests = "DailyQuests";
    public const string WeeklyMenu = "WeeklyMenu";
    public const string EndlessTreasure = "EndlessTreasureEvent";
    public const string SeasonPass = "SeasonPass";
    /// <summary>
    /// The text differs from the constant's name, and the text is what counts: the score is stored
    /// under "Rodaz Evar Uzoz_Score".
    /// </summary>
    public const string CookRush = "Rodaz Evar Uzoz";
    public const string TaskHunt = DBKeys.GrannyMissionEvent;
    public const string BoosterFeast = "BoosterFeast";
    public const string BoosterRush = "BoosterRush";
    public const string FrozenQuest = DBKeys.FrozenQuestEvent;
    public const string SecretBox = "SecretBox";
    public const string SpinWheel = "SpinWheel";
    public const string PlayTime = "PlayTime";
    public const string ChefRace = DBKeys.CarRaceEvent;
    public const string ChefBattle = DBKeys.Vexo_ChefBattleEvent;
    public const string ChefLeague = DBKeys.StarLeagueEvent;
    public const string SpringMasters = DBKeys.SpringSeasonEvent;
    public const string BombDash = DBKeys.BlastFeverEvent;
    public const string TeamQuest = DBKeys.Vexo_TeamQuestEvent;
    public const string TeamLeague = DBKeys.TeamTournamentEvent;
    public const string TeamTreasure = DBKeys.TeamTreasureEvent;
}
