using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.PowerUps;

namespace Dornapel.Game.LevelScreens;

/// <summary>Opens the panel of the player's next level, and starts the level if the player has a life.</summary>
public sealed class LevelButtonClick(GameApp app, LevelRoad road, LevelRoadData data)
{
    public bool IsPopupOpen => app.Ui.Panels.Any(panel => panel is LevelEnterPopup or ComingSoonLevelPopup);

    /// <summary>The position in <c>watchRewards</c> of the next reward for an advertisement, from 1.</summary>
    private int currntindex = 1;

    /// <summary>
    /// The number of the next <see cref="Comfort"/>, whose words repeat after 48 numbers. It starts at random, so that not every day begins
    /// with the same words.
    /// </summary>
    private int comfortNumber = app.Game.DiceFor("Comfort").Next(0, 48);

    /// <param name="closed">Called if the player doesn't enter the level.</param>
    public void OpenLevelPanel(Action closed)
    {
        if (IsPopupOpen || app.SceneController.IsLoadingState) closed();
        else ShowPopup(match3Mode: false, closed);
    }

    /// <summary>Offers another try after a loss, in the level's own scene. Closing the panel leads home.</summary>
    public void OfferRetry() => ShowPopup(match3Mode: true, road.Leave);

    /// <param name="match3Mode">Whether the level was just lost.</param>
    /// <param name="previous">The panel that was closed to show the lives. The boosters selected there are selected again.</param>
    private void ShowPopup(bool match3Mode, Action closed, LevelEnterPopup? previous = null)
    {
        var number = road.IsSingleLevel ? app.Levels.currentLevelNo : app.Levels.GetLevelNumberToLoad();
        if (!app.Levels.IsPlayable(number))
        {
            app.Ui.Open(new ComingSoonLevelPopup(app.Ui)).Closed += closed;
            return;
        }

        var look = DifficultyLook.Of(app.GetActiveLevelDifficulty(number));
        var watchRewards = match3Mode ? [] : data.watchRewards ?? [];
        RewardDataType? watchReward = watchRewards.Count > 0 ? watchRewards[currntindex - 1] : null;
        var popup = new LevelEnterPopup(app, number, look, match3Mode ? [] : data.randomBoosters, match3Mode, watchReward);
        if (match3Mode)
        {
            popup.SetFigure(new Comfort(app.Ui, comfortNumber), Comfort.HiddenHeight);
            comfortNumber++;
        }
        app.Ui.Open(popup);
        popup.PreSelectBoosters([.. previous?.Boosters.Where(item => item.IsSelected).Select(item => item.BoosterType) ?? []]);
        if (watchRewards.Count > 0) popup.AdPaid += () => currntindex = currntindex % watchRewards.Count + 1;
        if (!match3Mode) app.Analytics.CloudEvent.UIEvent(UiEvents.playPopUp, SceneName.Home);

        popup.Closed += () =>
        {
            if (popup.Selection is { } boosters) Enter(boosters);
            else if (popup.LacksLives) ShowLives();
            else closed();
        };

        void ShowLives()
        {
            var isShown = app.Doors.Open(Door.Lives, Continue);
            if (isShown) return;
            app.Ui.Toast("Lives/None");
            closed();
        }

        // The shop may have replaced the lives panel, so this checks the player's lives, and not how the panel was closed.
        void Continue()
        {
            if (app.Game.HeartRefillTimer.CanPlay) ShowPopup(match3Mode, closed, popup);
            else closed();
        }
    }

    private void Enter(Match3BoosterItemSelection boosters)
    {
        var game = app.Game;
        if (!road.IsSingleLevel) game.SPrefs.InOneWrite(RememberBoosters);
        road.Enter(boosters);

        void RememberBoosters()
        {
            // Marks the boosters for the start of a level as introduced. They come together, so the magic bowl stands for all.
            if (game.MyDB.IsBoosterFree(RewardTypes.MagicBowl)) game.SPrefs.SetInt(DBKeys.IsBoosterUnlockTutorialAvalible, 1);
            // The player knows a booster that they have used, so it may be recommended from now on.
            foreach (var (type, _) in boosters.Boosters) game.TutorialManager.CompleteTutorial(MyMatch3BoosterManager.LessonOf(type));
        }
    }
}
