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
        var leagueStarts = StartsOf(EventKeys.TeamLeague);
        var treasureStarts = StartsOf(EventKeys.TeamTreasure);
        var questStarts = StartsOf(EventKeys.TeamQuest);
        foreach (var team in people.AllUserList.Where(user => user.TeamID != "").GroupBy(user => user.TeamID))
        {
            // Every quest keeps a free place for a tester who joins.
            List<string> places =
            [
                .. data.TeamSingleQuestDatas.SelectMany(quest => Enumerable.Repeat(data.GetQuestIDOf(quest), quest.TotalNumberOfTasks - 1)),
            ];
            dice.Shuffle(places);

            // Points in a period mean that the team was large enough for the event, so small teams get none.
            var hasQuest = team.Count() >= data.TeamMemberRequired;
            var hasTreasure = team.Count() >= DBKeys.TeamEventRequiredMembers;
            foreach (var user in team)
            {
                var questCount = hasQuest ? dice.Next(4) : 0;
                var taken = places.Distinct().Take(questCount).ToList();
                foreach (var id in taken) places.Remove(id);

                Vexo_TeamQuestPlayerPrefs prefs = new()
                {
                    EventStartDate = questStarts.FirstOrDefault(),
                    currentTeamID = team.Key,
                    myActiveTask = taken.FirstOrDefault() ?? "",
                    myDoneTasks = [.. taken.Skip(1)],
                };
                user.TeamQuestPrefsDatastring = prefs.ToText();

                // Halved, because large teams would otherwise have opened every jar.
                user.TeamTreasureScore = hasTreasure ? user.TeamTreasureScore / 2 : 0;
                user.TeamTournamentScoreUpdatedDate = leagueStarts.FirstOrDefault();
                user.TeamTreasureScoreUpdateDate = treasureStarts.FirstOrDefault();
                AddContributions(EventKeys.TeamLeague, leagueStarts, user.TeamTournamentScore);
                AddContributions(EventKeys.TeamTreasure, treasureStarts, user.TeamTreasureScore);
                AddContributions(EventKeys.TeamQuest, questStarts, data.GetTotalStarsEarnedBy(prefs));

                void AddContributions(string key, List<long> starts, int points)
                {
                    foreach (var start in starts) new Contribution(key, start, points, team.Key).WriteInto(user);
                }
            }
        }

        List<long> StartsOf(string key) =>
            [.. calendar.Of(key).PeriodsIn(EventPeriod.OfDays(game.Days.Now, days: 120)).Take(Periods).Select(period => period.Id)];
    }
}
