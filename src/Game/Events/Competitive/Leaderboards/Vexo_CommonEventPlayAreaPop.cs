/*
 * Fills the summary above the ranking with one of three views: the player's place, how to score,
 * or an offline notice. SetData draws it first, and Opened registers ShowSummary to be called
 * again while the page is in use. The field shown remembers the last drawn state, so a repeated
 * call changes nothing until that state differs.
 */
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;
using Dornapel.Platform.Scene;
using Dornapel.Platform.Time;

namespace Dornapel.Game.Events.Competitive;

/// <summary>
/// The table of the five players. Above it is a short animation of how to score or, once the event is over, the player's place.
/// </summary>
public sealed class Vexo_CommonEventPlayAreaPop(Vexo_CommonEventStartCheck contest, Standings table)
    : RankingPage(contest, table, rowHeight: table.IsTodaysData ? 180 : 146)
{
    private const string PreviourQuote = "Previous event record!";

    /// <summary>
    /// Null until the first drawing, so the first comparison in ShowSummary always fails and the
    /// summary gets filled.
    /// </summary>
    private (bool IsTodaysData, bool CanScore)? shown;

    /// <summary>
    /// The cast relies on LeaderboardEventsFeature, which creates these contests with this type of
    /// rules.
    /// </summary>
    private Vexo_CommonEventController EventController => (Vexo_CommonEventController)Rules;

    protected override void SetData()
    {
        base.SetData();
        ShowSummary();
    }

    protected override void Opened()
    {
        base.Opened();
        Ui.Follow(this, ShowSummary);
    }

    private void ShowSummary()
    {
        var canScore = EventController.CanCollectReward;
        var now = (Table.IsTodaysData, canScore);
        // Refilling without a change would replace the pictures and restart their looping
        // animations.
        if (now == shown) return;
        shown = now;
        if (!Table.IsTodaysData) ShowPlace();
        else if (canScore) ShowHowToScore();
        else Summary.Refill(Ui.Picture("ui/NoConnection", 110), Ui.Text(Texts["SpringMasters/Offline"], TypeSize.Small));
    }

    private void ShowPlace()
    {
        var giftBox = Ui.Picture("rewards/GiftBox", 120);
        var topQuote = Ui.Text(Texts[PreviourQuote], align: Align.Left);
        topQuote.FillsWidth = true;
        // A player without points has rank 0 and sees "--", while first place reads "01".
        var headerRankText = Ui.Heading(Rules.RankText(Table.Player.Rank), 72, StartChecker.Look.Theme);
        var rankObjectParent = new Column(0, Ui.Caption(Texts["Contest/YourPlace"], TypeSize.Tiny), headerRankText) { Width = 190 };
        var giftBoxParent = Ui.Showpiece(giftBox);
        Summary.Refill(giftBoxParent, topQuote, Divider(), rankObjectParent);
        giftBox.Begin().Wait(0.8).Then().ScaleTo(1.12f, 0.86f, 0.14).Then().ScaleTo(0.92f, 1.16f, 0.14).Then()
            .Grow(1, 0.3, AutoEase.BackOut).Loop();
    }

    private void ShowHowToScore()
    {
        var isSpring = EventController.CurrentEvent == EventType.SpringSession;
        var sweet = Ui.Picture(StartChecker.Look.ActionPicture, 124);
        var token = Ui.Picture(StartChecker.Look.Token, 120);
        // Bomb Dash has no side drops, so both stay null and the animation loop below skips them.
        var leftSweets = isSpring ? TwoRedSweets() : null;
        var rightSweets = isSpring ? TwoRedSweets() : null;
        Summary.Refill(
            leftSweets, Ui.Showpiece(sweet), rightSweets, new Node { Width = 20 }, Ui.Picture("ui/Arrow", 84),
            new Node { Width = 20 }, Ui.Showpiece(token), Ui.Heading(isSpring ? "+4" : "+1", 76, StartChecker.Look.Theme));

        const double pause = 2.4;
        const double swelling = 0.3;
        const double bursting = 0.12;
        foreach (var sweets in (Node?[])[leftSweets, rightSweets, sweet])
        {
            sweets?.Begin().Wait(pause).Grow(1.25f, swelling).Then().Shrink(0, bursting)
                .Wait(0.3).Grow(1, 0.3, AutoEase.BackOut).Loop();
        }
        // The token swells at 2.4 + 0.3 + 0.12 = 2.82 seconds, just when the drops have vanished.
        // Both loops last 3.42 seconds, so a changed duration in one needs the same change in the
        // other to keep them in step.
        token.Begin().Wait(pause + swelling + bursting)
            .Grow(1.4f, 0.15, AutoEase.QuadOut).Then().Shrink(1, 0.45, AutoEase.BounceOut).Loop();

        Column TwoRedSweets() => new(0, Ui.Picture("drops/RedColor", 58), Ui.Picture("drops/RedColor", 58));
    }
}
