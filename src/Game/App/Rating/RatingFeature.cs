/*
 * Offers the rating panel from three places: a step on the home screen, a tile in the settings and
 * an action for testers. The panel hands its answer back here: a good one is stored and leads to
 * the store, a poor one leads to the help. PlugInto must run first, because the other methods
 * reach the game through the app that it keeps.
 */
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.App;

/// <summary>Asks every few levels, after a win, whether the player likes the game. A good answer ends the questions.</summary>
public sealed class RatingFeature : IFeature
{
    private const string RateUsShowTime = "RateUsShowTimeKey";
    private const string UserRatedStar = "UserRatedStarKey";

    private GameApp app = null!;

    private SPrefs Prefs => app.Game.SPrefs;

    public void PlugInto(GameApp app)
    {
        this.app = app;
        app.Sockets.HomeSteps.Add(new Vexo_ShowRatingAnimationPlayer(app, OpenRateUsPanel), HomeStepOrder.Request);
        app.Sockets.SettingsTiles.Add(
            new("Rate", "Rate/Tile", "shell/RateStar", RateUsClicked) { Tab = SettingsTab.Social }, SettingsOrder.Rating);
        app.Sockets.TesterActions.Add(new("Rating", "Open the panel", () => OpenRateUsPanel()));
        app.Sockets.TesterActions.Add(new("Rating", "Forget the answer", ResetKeysForTest));
    }

    /// <summary>
    /// The callback runs when the panel has closed, whatever the answer, so the home step that
    /// passed it can go on.
    /// </summary>
    public void OpenRateUsPanel(Action? endCall = null)
    {
        ForgetPastShowTime();
        app.Ui.Open(new Vexo_RateUs(app, GoodRating, PoorRating)).Closed += endCall;
    }

    /// <summary>
    /// With a store link the tile skips the question and stores nothing, so the home step may still
    /// ask later.
    /// </summary>
    private void RateUsClicked()
    {
        app.Game.Log.Debug("RateUsClick");
        if (app.Links.StoreLink is not null) OpenRateUsLink();
        else OpenRateUsPanel();
    }

    private void GoodRating()
    {
        // The home step asks only while this is 0, so storing 1 ends its questions.
        Prefs.SetInt(DBKeys.IsAskedForReview, 1);
        app.Ui.Toast("Rate/Thanks");
        OpenRateUsLink();
    }

    /// <summary>
    /// Opens nothing if the help feature isn't plugged in.
    /// </summary>
    private void PoorRating() => app.Find<HelpFeature>()?.OpenPanel();

    /// <summary>Deletes a stored date that has passed. Nothing in the game stores one, but a save may contain it.</summary>
    private void ForgetPastShowTime()
    {
        if (!Prefs.HasKey(RateUsShowTime)) return;
        var stored = Prefs.GetString(RateUsShowTime);
        // A date that can't be parsed is logged and kept, and so is one still to come.
        if (Timers.Parse(stored) is not { } time) app.Game.Log.Info($"|=>| RateUs: cant parse stored date {stored}");
        else if (time < app.Game.Calendar.Now) Prefs.DeleteKey(RateUsShowTime);
    }

    private void ResetKeysForTest()
    {
        // The home step reads the last two keys: one ends its questions, the other holds the level
        // it waits for.
        string[] keys = [UserRatedStar, RateUsShowTime, DBKeys.InAppRatingIsDone, DBKeys.IsAskedForReview, DBKeys.IsLastAskedForReview];
        foreach (var key in keys) Prefs.DeleteKey(key);
    }

    private void OpenRateUsLink() => app.Links.Open(app.Links.StoreLink);
}
