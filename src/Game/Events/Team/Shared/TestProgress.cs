using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>Gives made-up players their part in all three team events: in the period that runs or comes next, and in three more.</summary>
public static class TestProgress
{
    private const int Periods = 4;

    public static void Give(TestPeople people, GameRoot game)
    {
        if (game.Figures.Read<EventCalendarData>() is not { } calendar || game.Figures.Read<Vexo_TeamQuestData>() is not { } data) return;
        var dice = game.DiceFor("TestProgress");
        var league = Starts(EventKeys.TeamLeague);
        var treasure = Starts(EventKeys.TeamTreasure);
        var quest = Starts(EventKeys.TeamQuest);
        foreach (var team in people.AllUserList.Where(user => user.TeamID != "").GroupBy(user => user.TeamID))
        {
            // A tester who joins finds a free place on every quest.
            List<string> places =
            [
                .. data.TeamSingleQuestDatas.SelectMany(one => Enumerable.Repeat(data.GetQuestIDOf(one), one.TotalNumberOfTasks - 1)),
            ];
            dice.Shuffle(places);
            // Points in a period say that the team is large enough for the event.
            var hasQuest = team.Count() >= data.TeamMemberRequired;
            var hasTreasure = team.Count() >= DBKeys.TeamEventRequiredMembers;
            foreach (var user in team)
            {
                var taken = places.Distinct().Take(hasQuest ? dice.Next(4) : 0).ToList();
                taken.ForEach(id => places.Remove(id));
                Vexo_TeamQuestPlayerPrefs prefs = new()
                {
                    EventStartDate = quest.FirstOrDefault(),
                    currentTeamID = team.Key,
                    myActiveTask = taken.FirstOrDefault() ?? "",
                    myDoneTasks = [.. taken.Skip(1)],
                };
                user.TeamQuestPrefsDatastring = prefs.ToText();
                user.TeamTreasureScore = hasTreasure ? user.TeamTreasureScore / 2 : 0;
                user.TeamTournamentScoreUpdatedDate = league.FirstOrDefault();
                user.TeamTreasureScoreUpdateDate = treasure.FirstOrDefault();
                Bring(EventKeys.TeamLeague, league, user.TeamTournamentScore);
                Bring(EventKeys.TeamTreasure, treasure, user.TeamTreasureScore);
                Bring(EventKeys.TeamQuest, quest, data.GetTotalStarsEarnedBy(prefs));

                void Bring(string key, List<long> starts, int points) =>
                    starts.ForEach(start => new Contribution(key, start, points, team.Key).WriteInto(user));
            }
        }

        List<long> Starts(string key) =>
            [.. calendar.Of(key).PeriodsIn(EventPeriod.OfDays(game.Days.Now, 120)).Take(Periods).Select(period => period.Id)];
    }
}
