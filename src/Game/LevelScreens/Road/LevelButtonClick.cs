using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows the player's next level, and lets in whoever has a life for it.</summary>
public sealed class LevelButtonClick(GameApp app, LevelRoad road, LevelRoadData data)
{
    public bool IsPopupOpen => app.Ui.Panels.Any(panel => panel is LevelEnterPopup or ComingSoonLevelPopup);

    /// <summary>Which of the rewards that come in turn is the next, from 1.</summary>
    private int currntindex = 1;

    /// <summary>So that a new day begins with other words.</summary>
    private int comforts = app.Game.DiceFor("Comfort").Next(0, 48);

    /// <param name="closed">Called when the player stays where he is.</param>
    public void OpenLevelPanel(Action closed)
    {
        if (IsPopupOpen || app.SceneController.IsLoadingState) closed();
        else ShowPopup(match3Mode: false, closed);
    }

    /// <summary>After a loss, in the level's own scene. Whoever doesn't try again goes home.</summary>
    public void OfferRetry() => ShowPopup(match3Mode: true, road.Leave);

    /// <param name="last">The panel that has made way for the lives: what was chosen there still is.</param>
    private void ShowPopup(bool match3Mode, Action closed, LevelEnterPopup? last = null)
    {
        var number = road.IsAlone ? app.Levels.currentLevelNo : app.Levels.GetLevelNumberToLoad();
        if (!app.Levels.IsPlayable(number))
        {
            app.Ui.Open(new ComingSoonLevelPopup(app.Ui)).Closed += closed;
            return;
        }
        var look = DifficultyLook.Of(app.GetActiveLevelDifficulty(number));
        var inTurn = match3Mode ? [] : data.watchRewards ?? [];
        var popup = new LevelEnterPopup(
            app, number, look, match3Mode ? [] : data.randomBoosters, match3Mode, inTurn.Count > 0 ? inTurn[currntindex - 1] : null);
        if (match3Mode) popup.SetFigure(new Comfort(app.Ui, comforts++), Comfort.Hidden);
        app.Ui.Open(popup);
        popup.PreSelectBoosters([.. last?.Boosters.Where(item => item.IsSelected).Select(item => item.BoosterType) ?? []]);
        if (inTurn.Count > 0) popup.AdPaid += () => currntindex = currntindex % inTurn.Count + 1;
        if (!match3Mode) app.Analytics.CloudEvent.UIEvent(UiEvents.playPopUp, SceneName.Home);
        popup.Closed += () =>
        {
            if (popup.Selection is { } boosters) Enter(boosters);
            else if (!popup.LacksLives) closed();
            else if (!app.Doors.Open(Door.Lives, GoOn))
            {
                app.Ui.Toast("Lives/None");
                closed();
            }
        };

        // The lives panel may have made way for the shop.
        void GoOn()
        {
            if (app.Game.HeartRefillTimer.CanPlay) ShowPopup(match3Mode, closed, popup);
            else closed();
        }
    }

    private void Enter(Match3BoosterItemSelection boosters)
    {
        var game = app.Game;
        if (!road.IsAlone) game.SPrefs.InOneWrite(() =>
        {
            if (game.MyDB.IsBoosterFree(RewardTypes.MagicBowl)) game.SPrefs.SetInt(DBKeys.IsBoosterUnlockTutorialAvalible, 1);
            // A booster that was taken along is known, and may be recommended.
            foreach (var (type, _) in boosters.Boosters) game.TutorialManager.CompleteTutorial(MyMatch3BoosterManager.LessonOf(type));
        });
        road.Enter(boosters);
    }
}
