using System.Globalization;
using Dornapel.Game.AdsAnalytics;
using Dornapel.Game.App;
using Dornapel.Game.Economy;
using Dornapel.Game.Events.Framework;
using Dornapel.Game.Events.Inbox;
using Dornapel.Game.Foundation;
using Dornapel.Game.PlayerData;
using Dornapel.Game.Social.Data;
using Dornapel.Game.Social.Teams;
using Dornapel.Game.UI;
using Dornapel.Platform.Interface;

namespace Dornapel.Game.DevTools;

/// <summary>
/// The cheats that change the player. Those that take a number return a sentence about the result, or null if their feature is missing.
/// </summary>
public sealed class CheatManager(GameApp app)
{
    private const int MaxDailyRewardDay = 100;

    private GameRoot Game => app.Game;

    private SocialData? Social => app.Find<SocialDataFeature>()?.Social;

    public static int? NumberIn(string text) =>
        int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : null;

    public void Toggle_AllowTime(bool isOn) => Game.Globalvariables.CheatAllowTimeChange = isOn;

    public string ChangeCoinAmount(int coins)
    {
        Game.MyDB.SaveRewardData(RewardTypes.Coin, Math.Max(0, coins));
        AnimateCounter(RewardTypes.Coin);
        return $"Coins are now {Game.MyDB.GetRewardData(RewardTypes.Coin)}";
    }

    /// <summary>Sets the player's number of stars, which are spent on the rooms.</summary>
    public string ChangeBuildHammerAmount(int stars)
    {
        Game.SPrefs.InOneWrite(() =>
        {
            // Otherwise, the home screen would count up to the new number.
            Game.SPrefs.SetInt(DBKeys.LastBuildRecorded, Math.Max(0, stars));
            Game.MyDB.SaveRewardData(RewardTypes.Star, Math.Max(0, stars));
        });
        AnimateCounter(RewardTypes.Star);
        return $"Stars are now {Game.MyDB.GetRewardData(RewardTypes.Star)}";
    }

    public string? ChangePiggyStorageAmount(int coins)
    {
        if (app.Find<SavingsFeature>()?.PiggyBank is not { } piggyBankController) return null;
        piggyBankController.SetPot(Math.Max(0, coins));
        return $"The piggy bank holds {Game.MyDB.GetIntData(DBKeys.PiggyBankStorage)}";
    }

    /// <summary>
    /// Sets the player's level. It can be at most one past the last level, because a higher one would seem to come from a newer version.
    /// If the player is signed in, their record on the server changes too.
    /// </summary>
    public string ChangeHighestLevel(int level)
    {
        level = Math.Clamp(level, 1, app.Levels.LastLevel + 1);
        app.Levels.Score.SetLevelCheat(level);
        ChangeOwnRecord(user => user.ReachLevel = level);
        return $"The level is now {level}";
    }

    /// <summary>Sets the length of the win streak.</summary>
    public string AddWinStreak(int wins)
    {
        wins = Math.Max(0, wins);
        Game.MyDB.SETDATA(DBKeys.levelWinStreakCount, wins);
        return $"The win streak is now {wins}";
    }

    public string? SetDailyReward(int day)
    {
        if (app.Find<DailyBonusFeature>()?.Bonus is not { } bonus) return null;
        day = Math.Clamp(day, 1, MaxDailyRewardDay);
        bonus.MakeDue(day);
        // Past the last day, the calendar starts over.
        return $"Day {bonus.GetMyClaimedIndex()} is due";
    }

    public void ClearProfilePicData() => ChangeOwnRecord(user => user.ProfilePicURL = "");

    public void OpenSpecialOfferPanel() => app.Find<SpecialOfferFeature>()?.Offer?.OpenSpecialOfferPopup();

    public void OpenRewardBonusPanel()
    {
        if (app.Find<DailyBonusFeature>()?.Bonus is { } bonus) app.Ui.Open(new DailyBonusPanel(app.Ui, bonus));
    }

    public void OpenBoosterBackpack() => app.Ui.Open(new Vexo_BoosterBackPack(app.Ui));

    public void OpenInboxPanel() => app.Find<InboxFeature>()?.OpenInBoxPanel();

    public void OpneRateUsNew()
    {
        Game.Log.Warn("Open Panel rate us here");
        app.Find<RatingFeature>()?.OpenRateUsPanel();
    }

    public void OpenUserProfile(string id)
    {
        if (id.Trim() == "") app.Ui.Toast("No User ID ADDED");
        else if (app.Find<TeamsFeature>()?.Community is { } people)
            people.Await(people.Social.UserManager.GetUserFromServerByID(id.Trim()), user =>
            {
                if (user is null) app.Ui.Toast("No such player was found.");
                else people.OpenProfile(user);
            });
    }

    /// <summary>Makes the next interstitial due at once, however long it still had to wait.</summary>
    public void Add10MinInAdTimer()
    {
        app.Ads.Interstitials._Cheat_TimeToShowAd();
        app.Ui.Toast("Added 10 min in interstitial timer!");
    }

    /// <summary>Opens the inspector of advertisements, or closes it if it is open.</summary>
    public void OpenAdInspector()
    {
        if (app.Ui.CoverLayer.Children.OfType<AdCheckerView>().FirstOrDefault() is { } shown) shown.Remove();
        else app.Ui.CoverLayer.Add(new AdCheckerView(app.Ui, app.Ads));
    }

    public void ThrowException()
    {
        Game.Log.Error("Test exception: the next error is a tester's, and no fault.");
        throw new InvalidOperationException("==== Test exception please ignore ====");
    }

    public void PrintDataBasePath()
    {
        Game.Log.Info($"GetLBDataPath : {DocumentPaths.GetLBDataPath}");
        Game.Log.Info($"GetLBTeamPath : {DocumentPaths.GetLBTeamPath}");
        Game.Log.Info($"GetLBTeamChatPath : {DocumentPaths.GetLBTeamChatPath}");
        Game.Log.Info($"Cloud : {Game.Options.CloudHost?.GetType().Name ?? "in memory"}");
    }

    public void _Test_LoadEmptyScene() => app.SceneController.Load(MyScenes.None, () =>
    {
        var home = app.Ui.MainButton("Leave", () => app.SceneController.Load(MyScenes.LevelScene));
        return new(new Column(0, home) { Place = app.Ui.Stage.Size / 2 });
    });

    public void _Test_UnloadResource()
    {
        GC.Collect();
        app.Ui.Toast($"Memory is freed: {GC.GetTotalMemory(false) >> 20} MB in use");
    }

    private void AnimateCounter(RewardTypes kind) =>
        app.Ui.ItemMover.GetItemMovePosition_Transform(ItemMover.RewardTypeToItemMove(kind))?.DoClickAnimation();

    private void ChangeOwnRecord(Action<LBUserDetail> change)
    {
        if (Social is not { CurrentUser: { IsCurrentUserLoaded: true, User: var me } } social) return;
        change(me);
        social.UserManager.ChangeUser(me.ID, stored =>
        {
            change(stored);
            return true;
        }).Forget(Game.Log);
    }
}
