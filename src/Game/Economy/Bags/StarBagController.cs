using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>A bag that gathers the stars of won levels, and opens when it has enough. Each needs a few more than the one before.</summary>
public sealed class StarBagController(GameApp app, StarBagData data) : ILevelListener
{
    public enum buttonMode
    {
        locked,
        canCollect,
        canOpen,
    }

    public buttonMode Mode => app.Game.MyDB.CurrentLevel < data.UnlockLevel ? buttonMode.locked
        : Gathered < CalculateNextRequiredStar() ? buttonMode.canCollect
        : buttonMode.canOpen;

    public int Gathered => Math.Max(0, Prefs.GetInt(DBKeys.StarChestAchieved));

    /// <summary>So many of the gathered stars have yet to be seen flying into the bag.</summary>
    public int starToAnimate { get; set; }

    private SPrefs Prefs => app.Game.SPrefs;

    private int Opened => Math.Max(0, Prefs.GetInt(DBKeys.TotalStarChestCollected));

    public int CalculateNextRequiredStar() => data.MinRequiredStar + Opened * data.StarIncrementAmount;

    public void LevelEnded(LevelOutcome outcome)
    {
        if (outcome.IsWon && outcome.Level >= data.UnlockLevel) AddStars(app.Scene.Play?.State.Reward?.Stars ?? 0);
    }

    public void AddStars(int stars)
    {
        Prefs.SetInt(DBKeys.StarChestAchieved, Gathered + stars);
        starToAnimate += stars;
    }

    /// <summary>Null while it has too few stars. What it has beyond them is kept.</summary>
    public Granted? Open()
    {
        var granted = app.Game.Rewards.Claim(data.Bags[Math.Min(Opened, data.Bags.Count - 1)], () => Mode == buttonMode.canOpen, () =>
        {
            Prefs.SetInt(DBKeys.StarChestAchieved, Gathered - CalculateNextRequiredStar());
            Prefs.SetInt(DBKeys.TotalStarChestCollected, Opened + 1);
            starToAnimate = 0;
        });
        if (granted is not null) app.Analytics.CloudEvent.GameMiscEvent(MiscEvents.starBag, EventAction.received);
        return granted;
    }
}
