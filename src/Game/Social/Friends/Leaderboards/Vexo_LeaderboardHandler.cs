using System.Globalization;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;

namespace Dornapel.Game.Social.Friends;

/// <summary>Counts the levels won in a day or a week (UTC). The first win of a new period starts the count again.</summary>
public sealed class Vexo_LeaderboardHandler
{
    /// <summary>The key of the leaderboard's name in the table of texts.</summary>
    public required string Name { get; init; }

    /// <summary>
    /// Returns the players who have won a level in this period, the best first. Its argument is true for the player's country only, and
    /// false for the world.
    /// </summary>
    public required Func<bool, List<LBUserDetail>> Ranking { get; init; }

    public required Func<LBUserDetail, int> ScoreOf { get; init; }

    /// <summary>The start of the current period, in ticks.</summary>
    public long Start => start();

    public TimeSpan Left => new DateTime(Start).AddDays(days) - game.Calendar.Now;

    /// <summary>The start of the period to which the stored score belongs.</summary>
    public long CurrentDate => long.TryParse(game.SPrefs.GetString(dateKey), CultureInfo.InvariantCulture, out var ticks) ? ticks : Start;

    /// <summary>The stored score, which may belong to an earlier period.</summary>
    public int CurrentScore => game.SPrefs.GetInt(scoreKey);

    private readonly GameRoot game;
    private readonly Func<long> start;
    private readonly int days;
    private readonly string dateKey;
    private readonly string scoreKey;

    private Vexo_LeaderboardHandler(GameRoot game, Func<long> start, int days, string dateKey, string scoreKey)
    {
        this.game = game;
        this.start = start;
        this.days = days;
        this.dateKey = dateKey;
        this.scoreKey = scoreKey;
    }

    public static Vexo_LeaderboardHandler Daily(SocialData social) =>
        new(social.Game, () => social.Today, days: 1, DBKeys.DailyLeaderBoardDate, DBKeys.DailyLeaderBoardScore)
        {
            Name = "Ranking/Today",
            Ranking = isLocal =>
                isLocal ? social.AllUsers.GetLocalUsersOfDailyLeaderboardList() : social.AllUsers.GetGlobalUsersOfDailyLeaderboardList(),
            ScoreOf = user => user.DailyLeaderBoardScore,
        };

    public static Vexo_LeaderboardHandler Weekly(SocialData social) =>
        new(social.Game, () => social.ThisWeek, days: 7, DBKeys.WeeklyLeaderBoardDate, DBKeys.WeeklyLeaderBoardScore)
        {
            Name = "Ranking/Week",
            Ranking = isLocal =>
                isLocal ? social.AllUsers.GetLocalUsersOfWeeklyLeaderboardList() : social.AllUsers.GetGlobalUsersOfWeeklyLeaderboardList(),
            ScoreOf = user => user.WeeklyLeaderBoardScore,
        };

    public void IncreaseScore() => game.SPrefs.InOneWrite(() =>
    {
        game.SPrefs.SetInt(scoreKey, CurrentDate == Start ? CurrentScore + 1 : 1);
        game.SPrefs.SetString(dateKey, Start.ToString(CultureInfo.InvariantCulture));
    });
}
