/*
 * Builds the controls of a ranked contest page once, in the constructor, and fills them from the
 * current table. The base page calls SetData on opening and again when the table has changed, and
 * SetData hands the sorted rows to the list, which draws them through FillRow. The claim button is
 * there from the start but shows only once the period is over; paying and closing are left to the
 * base page.
 */
using Dornapel.Game.Foundation;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// A contest's page with a ranked list: medals, a chest for each paid place, and a red line above the players with too few points for a
/// reward.
/// </summary>
public abstract class RankingPage : ContestPage
{
    private const float ChestSize = 112;

    public TextButton ClaimButton { get; }

    public RankedList<IContestRow> List { get; }

    /// <summary>The row above the list.</summary>
    protected Row Summary { get; }

    protected RankingPage(Vexo_CommonEventStartCheck contest, Standings table, float rowHeight) : base(contest, table)
    {
        Page.PutOnSeam(NewClock());
        Summary = Content.Add(Ui.Inset());
        Summary.Height = 160;
        // This copy of the theme is only for the list, so the contest's own theme keeps its well.
        var theme = contest.Look.Theme with { Well = $"races/Well{contest.Look.Id}" };
        List = Content.Add(new RankedList<IContestRow>(Ui, theme, FillRow, rowHeight) { Chosen = AboutClick });
        ClaimButton = Content.Add(Ui.MainButton(Texts["Claim"], ClaimButtonClick));
        ClaimButton.Begin(Clock).Breathe(1.04f, 0.6);
    }

    protected override void SetData()
    {
        var minScore = Rules.MinUserScoreForReward;
        // Counts the rows before the first one below the minimum, so the highest scores must come
        // first. Scores of 9, 4 and 0 with a minimum of 1 give 2, which puts the line under the
        // second row.
        var rowsAboveLine = Table.Sorted.TakeWhile(row => row.Gain >= minScore).Count();
        List.Show(Table.Sorted, row => row.IsPlayer, (rowsAboveLine, Texts[StartChecker.Look.Key("Line"), ("count", minScore)]));
        var isRunning = Table.IsTodaysData;
        Page.Foot = isRunning ? 0 : Gap.Medium;
        ClaimButton.IsVisible = !isRunning;
        // Without a prize the button is still needed, as its press closes the page and so lets the
        // finished table be deleted.
        ClaimButton.Words = Texts[Table.Prize.Count > 0 ? "Claim" : "Button/Continue"];
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        List.List.RiseIn();
    }

    protected virtual void AboutClick(IContestRow row) => StartChecker.Community.AboutUserClick(row.IsPlayer);

    /// <summary>Returns null for a place without a reward.</summary>
    protected Node? Chest(int place) => Rules.RewardsOf(place) is { Count: > 0 } rewards
        ? Ui.Prize(rewards, ChestSize, place switch { 1 => RewardChestType.GOLD, 2 => RewardChestType.SILVER, _ => RewardChestType.BRONZE })
        : null;

    protected static Row Divider() => new(0) { Size = new(4, 100), Fill = Colour.Of("#e6bd86") };

    /// <summary>
    /// The chest depends on the rank of the list's row, not on the contestant's own.
    /// </summary>
    private void FillRow(RankRow row, IContestRow contestant) => TopPlayers_LBUserDetail.SetData(
        StartChecker.Community, row, StartChecker.Community.GetUser(contestant, contestant.IsPlayer), Chest(row.Rank),
        new Chip(Ui, StartChecker.Look.Token, $"{contestant.Gain}", ChipLook.Sunken, width: 210));
}
