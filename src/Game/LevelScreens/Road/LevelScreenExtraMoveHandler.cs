using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.Play;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens;

/// <summary>The moves and the booster that are offered for advertisements.</summary>
public sealed class LevelScreenExtraMoveHandler
{
    /// <summary>The one booster of this level's bar that is offered for an advertisement.</summary>
    public Match3BoosterType adBooster { get; private set; }

    /// <summary>Whether the last try ran out of moves, so that the next one starts with an offer of extra moves.</summary>
    public bool canShowExtraMovePopup { get; private set; }

    private readonly GameApp app;
    private readonly IReadOnlyList<Match3BoosterType> match3BoosterTypes;

    public LevelScreenExtraMoveHandler(GameApp app, IReadOnlyList<Match3BoosterType> match3BoosterTypes)
    {
        this.app = app;
        this.match3BoosterTypes = match3BoosterTypes;
        app.Game.GameDelegates.onLevelStart.Listen(PickAdBooster, app.Life);
    }

    public void EnableExtraMovePopupInSameLevel() => canShowExtraMovePopup = true;

    /// <summary>Offers extra moves, once for each loss. While there is no advertisement, the offer waits for a later level.</summary>
    /// <param name="open">Shows the offer, and makes the level wait for it.</param>
    public void ShowExtraMovePanel(MyCandyLevelMaster play, Action<Popup> open)
    {
        if (!canShowExtraMovePopup || !app.Ui.Ads.IsReady) return;
        canShowExtraMovePopup = false;
        open(new LevelStartExtraMovePopup(app.Ui, AddExtraMoveFromSceneButton));

        void AddExtraMoveFromSceneButton(int moves) => play.Moves.AddMove(moves);
    }

    /// <summary>For testers: adds a few moves, which fly to their counter first.</summary>
    public void AddExtraMove(MyCandyLevelMaster play, Action landed) =>
        play.Moves.AddMoveWithAction(app.Game.Globalvariables.LevelEnterPopupExtraMove, landed);

    /// <summary>
    /// Returns whether this booster, which has run out, is offered. If none was picked for this level, this one becomes the offer.
    /// </summary>
    public bool ChangeAdBooster(Match3BoosterType type)
    {
        if (adBooster == Match3BoosterType.None && match3BoosterTypes.Contains(type)) adBooster = type;
        return adBooster == type;
    }

    private void PickAdBooster()
    {
        var db = app.Game.MyDB;
        var empty = match3BoosterTypes.Where(type => db.IsUnlocked(type) && db.GetRewardData(type) < 1).ToList();
        adBooster = empty.Count == 0 ? Match3BoosterType.None : app.Game.DiceFor("AdBooster").Pick(empty);
    }
}
