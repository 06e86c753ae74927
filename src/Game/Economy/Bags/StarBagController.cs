using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.PlayerData;

namespace Dornapel.Game.Economy;

/// <summary>
/// A bag that collects the stars of won levels and opens when it has enough. Each bag needs a few more than the one before.
/// </summary>
public sealed class StarBagController(GameApp app, StarBagData data) : ILevelListener
{
    public enum buttonMode
    {
        locked,
        canCollect,
        canOpen,
    }

    public buttonMode MyBtnMode => app.Game.MyDB.CurrentLevel < data.FirstLevel ? buttonMode.locked
        : CurrentArchivedStar < CalculateNextRequiredStar() ? buttonMode.canCollect
        : buttonMode.canOpen;

    public int CurrentArchivedStar => Math.Max(0, Prefs.GetInt(DBKeys.StarChestAchieved));

    /// <summary>The number of collected stars that have yet to be shown flying into the bag.</summary>
    public int starToAnimate { get; set; }

    private SPrefs Prefs => app.Game.SPrefs;

    private int TotalStarChestCollected => Math.Max(0, Prefs.GetInt(DBKeys.TotalStarChestCollected));

    public int CalculateNextRequiredStar() => data.MinRequiredStar + TotalStarChestCollected * data.StarIncrementAmount;

    public void LevelEnded(LevelOutcome outcome)
    {
        if (outcome.IsWon && outcome.Level >= data.FirstLevel) AddStars(app.Scene.Play?.State.Reward?.Stars ?? 0);
    }

    public void AddStars(int stars)
    {
        Prefs.SetInt(DBKeys.StarChestAchieved, CurrentArchivedStar + stars);
        starToAnimate += stars;
    }

    /// <summary>Grants what is in the bag. Returns null if there are too few stars. Spare stars are kept for the next bag.</summary>
    public Granted? Open()
    {
        var giveRewards = data.Bags[Math.Min(TotalStarChestCollected, data.Bags.Count - 1)];
        var granted = app.Game.Rewards.Claim(giveRewards, () => MyBtnMode == buttonMode.canOpen, () =>
        {
            Prefs.SetInt(DBKeys.StarChestAchieved, CurrentArchivedStar - CalculateNextRequiredStar());
            Prefs.SetInt(DBKeys.TotalStarChestCollected, TotalStarChestCollected + 1);
            starToAnimate = 0;
        });
        if (granted is not null) app.Analytics.CloudEvent.GameMiscEvent(MiscEvents.starBag, EventAction.received);
        return granted;
    }
}
