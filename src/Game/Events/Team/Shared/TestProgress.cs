using Dornapel.Game.Events.Framework;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Events.Team;

/// <summary>Gives made-up players progress in all three team events, in the current or next period and in three more.</summary>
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
            // Every quest keeps a free place for a tester who joins.
            List<string> places =
            [
                .. data.TeamSingleQuestDatas.SelectMany(one => Enumerable.Repeat(data.GetQuestIDOf(one), one.TotalNumberOfTasks - 1)),
            ];
            dice.Shuffle(places);
            // Points in a period mean that the team was large enough for the event, so small teams get none.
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
