/*
 * Ranks players by the score that the board keeps for a period. Collect supplies the entries for
 * the base class, while Stat and Score put the wins into words. The callback given to Ui.Follow
 * rewrites the countdown and sorts again once board.Start moves to another period.
 */
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Social.Friends;

/// <summary>The list of players who have won the most levels today or this week, with the remaining time above it.</summary>
public sealed class Vexo_LeaderboardView : RecyclableScroller_LBUserDetails
{
    private readonly Vexo_LeaderboardHandler board;

    public Vexo_LeaderboardView(Community community, Vexo_LeaderboardHandler board, bool isLocal, Podium podium)
        : base(community, isLocal, podium)
    {
        this.board = board;
        var TimerText = podium.Add(new Chip(Ui, "ui/Timer", "", width: 250) { Place = new(540, 215) });
        // Captured by the callback below, so SortList runs once per change of board.Start, not at
        // each timer update.
        var shownPeriod = board.Start;
        Ui.Follow(this, () =>
        {
            TimerSet(TimerString(board.Left));
            if (board.Start == shownPeriod) return;
            shownPeriod = board.Start;
            SortList();
        });

        void TimerSet(Words left) => TimerText.Words = left;
    }

    protected override List<LBUserDetail> Collect() => board.Ranking(IsLocal);

    protected override Node Stat(LBUserDetail user) => Ui.Stat(Ui.Texts["Ranking/Wins"], Ui.Texts.ToFormat(board.ScoreOf(user)), 130);

    protected override Words Score(LBUserDetail user) =>
        Ui.Texts[board.ScoreOf(user) == 1 ? "Ranking/OneWin" : "Ranking/WinCount", ("count", Ui.Texts.ToFormat(board.ScoreOf(user)))];

    /// <summary>
    /// With 90 seconds left, Ui.TimeLeft words it; with 59.4 the text gets "59"; with 0.4 or a
    /// negative time it reads as finished.
    /// </summary>
    private Words TimerString(TimeSpan left) => left.TotalMinutes >= 1 ? Ui.TimeLeft(left)
        : left.Seconds >= 1 ? Ui.Texts["Ranking/Seconds", ("seconds", $"{left.Seconds:00}")]
        : Ui.Texts["Time/Finished"];
}
