/*
 * Draws the league's table with a summary of the player's place and reward above it. SetData lets
 * the base class fill the page, then rebuilds the summary from Table and counts the place up or
 * down from the one shown before. AboutClick passes a row on to the base class only while online,
 * and InAnimation adds twinkles to the head.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>The league's table, with the player's place and its reward on top.</summary>
public sealed class Vexo_ChefLeaguePlayAreaPopup(Vexo_CommonEventStartCheck contest, Standings table)
    : RankingPage(contest, table, rowHeight: 140)
{
    private int shownPlace;

    protected override void SetData()
    {
        base.SetData();
        // Kept before shownPlace is overwritten, because the count starts here. From 12 to 8, the
        // halfway point reads 10. The first call starts from 0, which ShowPlace raises to 1.
        var previousPlace = shownPlace;
        var place = Table.Player.Rank;
        shownPlace = place;

        var yourRankText = Ui.Heading($"{place}", 80, Theme.Red);
        yourRankText.SingleLineWidth = 110;

        var isRunning = Table.IsTodaysData;
        var topQuote = Ui.Text(Texts[isRunning ? "Contest/YourPlace" : "Previous event record!"], isRunning ? TypeSize.Body : 34);
        topQuote.Room = new(240, 100);

        var minScore = Rules.MinUserScoreForReward;
        // A running league shows the chest even below the minimum score, with a text that names
        // the minimum. An ended one shows it only if the score was enough.
        var isEnough = Table.Player.Gain >= minScore;
        var canGetReward = isEnough || isRunning;
        var chest = canGetReward ? Chest(place) : null;
        var rewardParent = chest is not null
            ? new Row(Gap.Small, Ui.Text(isEnough ? Texts["Contest/YourReward"] : Texts["ChefLeague/From", ("count", minScore)]), chest)
            : new Row(Gap.None, Ui.Caption(Texts[isRunning ? "ChefLeague/Climb" : "Better Luck Next Time"], TypeSize.Small));
        rewardParent.Width = 420;

        Summary.Spacing = Gap.Small;
        Summary.Refill(Ui.Picture("races/ChefLeagueTrophy", 124), topQuote, yourRankText, Divider(), rewardParent);
        yourRankText.Begin().Change(0.6, ShowPlace, AutoEase.QuadOut);

        void ShowPlace(double t) => yourRankText.Text = $"{Math.Max(1, Math.Round(previousPlace + (place - previousPlace) * t))}";
    }

    protected override void AboutClick(IContestRow row)
    {
        if (Ui.Game.GameUtilities.IsInternetOff) Ui.Toast(ToastMessage.Offline);
        else base.AboutClick(row);
    }

    protected override void InAnimation()
    {
        base.InAnimation();
        Page.Head.Add(new Particles(Ui.Art, Ui.Game.DiceFor("sparkles")))
            .Start(RewardBursts.Twinkles with { Distance = new(120, 210), Size = new(36, 70) }, Stage.Width / 2, 340);
    }
}
