/*
 * Follow ties each ending of a visit to the panel that answers it, and the closing of most panels
 * leads on to the next level panel or out through the road. A robot, if set, answers the offer of
 * moves itself. Visits that aren't real skip the stored fail count and the last-life panel.
 */
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.PlayerData;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens;

/// <summary>Opens the panels after a play is won, out of moves, lost or stuck. Its result has been stored by then.</summary>
internal sealed class LevelEndings(
    GameApp app, LevelRoad road, LevelButtonClick levelEntry, LevelScreenExtraMoveHandler extras, LevelRoadData data)
{
    private const double RetryDelay = 0.1;
    private const int MaxExtraChances = 10;

    private Ui Ui => app.Ui;

    public void Follow(LevelVisit visit)
    {
        // Measured plays get no handlers at all, so nothing here ends or leaves them.
        if (road.IsMeasuring) return;
        visit.At(PlayStep.Won, () => ShowLevelSuccessPopup(visit));
        visit.At(PlayStep.OutOfMoves, () => OfferMoves(visit));
        visit.At(PlayStep.Lost, () => Lose(visit));
        visit.At(PlayStep.Stuck, () => Ui.Open(new Notice(Ui, Ui.Texts["Stuck/Title"], Ui.Texts["Stuck/Text"])).Closed += Leave);
    }

    private void ShowLevelSuccessPopup(LevelVisit visit)
    {
        var play = visit.Play;
        // A play without a reward counts as the default value.
        var paid = visit.Play.State.Reward.GetValueOrDefault();
        visit.Screen.DisableHUD();
        // The coin counter includes coins that arrived after the win was paid.
        var reward = paid with { Coins = Math.Max(paid.Coins, play.Goals.Coins?.Amount ?? 0) };
        Ui.Open(new LevelSuccessPopup(app, visit.Number, reward, visit.IsReal)).Closed += Leave;
    }

    private void Leave()
    {
        // A single level offers its panel again, and leaves only if that panel is closed without
        // entering.
        if (road.IsSingleLevel) levelEntry.OpenLevelPanel(road.Leave);
        else road.Leave();
    }

    private void OfferMoves(LevelVisit visit)
    {
        var db = app.Game.MyDB;
        // The failure is counted when the offer opens, before the player accepts or declines.
        if (visit.IsReal) db.SETDATA(DBKeys.LevelNumberOfFails, db.GetIntData(DBKeys.LevelNumberOfFails) + 1);
        Ui.Open(new OutOfMovePopUp(app, visit.Play, data, visit.IsReal), visit.Life);
        app.Ads.LoadRewardedAd(nameof(WatchAdTypes.OutOfMove));
        // The robot answers later, so that all listeners learn that the play is out of moves before they learn that it continues.
        if (road.AutoPlay is { } robot) app.Game.Clocks.Real.After(0, () => TakeOffer(visit.Play, robot), visit.Life);
    }

    private static void TakeOffer(MyCandyLevelMaster play, IAutoPlay robot)
    {
        // After ten offers, 10 < 10 is false, and the purchase below isn't even tried.
        var mayTake = robot.ExtraChanceTakenCounter < MaxExtraChances;
        var isTaken = mayTake && play.Offers.Purchase_SpecialOffer(isFree: true);
        // The step is checked again because the play may have moved on since the offer opened.
        if (isTaken) robot.TakenExtraChance();
        else if (play.State.Step == PlayStep.OutOfMoves) robot.MoveToNextLevel();
    }

    private void Lose(LevelVisit visit)
    {
        var ranOutOfMoves = visit.Play.Moves.GetRemainingMoves <= 0;
        visit.Screen.DisableHUD();
        if (visit.IsReal && ranOutOfMoves) extras.EnableExtraMovePopupInSameLevel();
        // A single level always gets a retry, a real one only with a life left. A real loss
        // without lives but with 3 moves left skips both panels and leaves at once.
        if (road.IsSingleLevel || (visit.IsReal && app.Game.HeartRefillTimer.CanPlay))
            app.Game.Clocks.Real.After(RetryDelay, levelEntry.OfferRetry, visit.Life);
        else if (visit.IsReal && ranOutOfMoves)
            Ui.Open(new LastLifePopup(Ui, app.SceneController.startedLevelWithUnlimitedLife)).Closed += road.Leave;
        else road.Leave();
    }
}
