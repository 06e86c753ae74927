using Dornapel.Game.App;
using Dornapel.Game.Play;
using Dornapel.Game.UI;

namespace Dornapel.Game.LevelScreens;

/// <summary>Shows what comes between a level's goals and its first move: extra moves, a new item, and the streak's basket.</summary>
internal sealed class LevelOpening(GameApp app, LevelScreenExtraMoveHandler extras, LevelRoadData data)
{
    /// <summary>Stores the last level whose new item the player has seen. The item isn't shown again at the next try.</summary>
    private const string KnownNewsKey = "KnownLevelNews";

    public void Follow(LevelVisit visit)
    {
        var play = visit.Play;
        visit.At(PlayStep.Offers, () =>
        {
            if (visit.IsReal) extras.ShowExtraMovePanel(play, OpenAndWait);
        });
        if (data.canShowLevelCandyInfo && !app.Levels.IsEditorMode) visit.At(PlayStep.News, ShowCandyInfoPanel);
        play.Boosters.StreakShow = new BoosterRushAnimation(app.Ui, visit.Screen, play.Level.Clock).PlayBoosterRushAnimation;

        void ShowCandyInfoPanel()
        {
            if (visit.IsReal && app.Game.SPrefs.GetInt(KnownNewsKey) == visit.Number) return;
            var card = new CandyInfoPopup(app.Ui, play.Data.candyInfoData);
            card.m_okButton.Pressed += () =>
            {
                if (visit.IsReal) app.Game.SPrefs.SetInt(KnownNewsKey, visit.Number);
            };
            OpenAndWait(card);
        }

        // The level continues when the panel is closed, or is removed in any other way.
        void OpenAndWait(Popup panel)
        {
            var wait = play.State.Waits.Take(panel.ScreenName);
            panel.Closed += wait.Release;
            panel.Life.Own(wait);
            app.Ui.Open(panel, visit.Life);
        }
    }
}
